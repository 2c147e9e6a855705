/*
 * Keeps the list of closed features that a JSON file on the content host names.
 * requestMaintenanceJson() downloads the file, and setMaintenanceJson() swaps the JSON and
 * rebuilds the list under one lock, so the two change together. The list getter hands out a copy
 * taken under the same lock, so a caller can go through it while another list is being stored.
 */
#include "game/title/MaintenanceManager.h"

#include "game/base/LazyJSON.h"
#include "game/base/callIfSet.h"
#include "game/net/GameServerRequest.h"
#include "game/net/SimpleHttpRequest.h"
#include "game/ui/layers/LoadingLayer.h"

namespace korvan {

std::shared_ptr<MaintenanceData> MaintenanceData::create(json_t* entry)
{
    auto data = std::make_shared<MaintenanceData>();
    if (LazyJSON::getStringByPath(entry, "type") == "gacha")
        data->setType(MaintenanceFeatureType::GACHA);
    data->setMasterId(LazyJSON::getStringByPath(entry, "master_id"));
    return data;
}

void MaintenanceManager::checkUpdateMaintenaceData(std::function<void()> done)
{
    requestMaintenanceJson([done](bool) { callIfSet(done); });
}

void MaintenanceManager::requestMaintenanceJson(std::function<void(bool)> finished)
{
    // Drops the JSON but not the list, so isThisGachaUnderMaintenance() goes on answering from the
    // old one meanwhile.
    forgetJson();
    auto onAnswer = [this, finished](const std::shared_ptr<HttpRequest>& answer) {
        // Success and failure both come here. A client error empties the list, while a body that
        // doesn't parse leaves it as it was.
        if (JsonPtr file = answer->isSuccess() ? json::parse(answer->getResponseData()) : nullptr)
            setMaintenanceJson(file);
        else if (answer->getStatus() == HttpRequest::STATUS_CLIENT_ERROR)
            reset();
        callIfSet(finished, !answer->isSuccess());
    };
    const std::string url = GameServerRequest::getCloudfrontEndpoint() + "maintenance/maintenance.json";
    LoadingLayer::create()->showWithRequest(std::make_shared<SimpleHttpRequest>(url), onAnswer, onAnswer);
}

bool MaintenanceManager::isThisGachaUnderMaintenance(const std::string& gachaId) const
{
    return std::ranges::any_of(getMaintenanceList(), [&](const auto& closed) {
        return closed->getType() == MaintenanceFeatureType::GACHA && closed->getMasterId() == gachaId;
    });
}

JsonPtr MaintenanceManager::getMaintenanceJson() const
{
    std::lock_guard lock(mutex);
    return maintenanceJson;
}

void MaintenanceManager::setMaintenanceJson(JsonPtr file)
{
    std::lock_guard lock(mutex);
    maintenanceJson = std::move(file);
    // reset() comes here with null. The list is cleared before the entries are read, so nothing of
    // the old one remains.
    maintenanceList.clear();
    for (json_t* entry : json::items(LazyJSON::getArrayByPath(maintenanceJson.get(), "feature")))
        maintenanceList.push_back(MaintenanceData::create(entry));
}

MaintenanceManager::List MaintenanceManager::getMaintenanceList() const
{
    std::lock_guard lock(mutex);
    return maintenanceList;
}

void MaintenanceManager::forgetJson()
{
    std::lock_guard lock(mutex);
    maintenanceJson = nullptr;
}

}
