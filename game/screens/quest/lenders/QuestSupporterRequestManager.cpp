/*
 * Renews friends and supporters from the server and lets callers wait for it. `requesting` ties
 * this together: request() sets it, success and failure both clear it, and the loading layer polls
 * it.
 */
#include "game/screens/quest/QuestSupporterRequestManager.h"

#include "game/assets/AssetPreloader.h"
#include "game/net/GameServerRequest.h"
#include "game/net/HttpClient.h"
#include "game/screens/quest/lenders/QuestSupporterRequestLoadingLayer.h"
#include "game/userdata/UserData.h"
#include "game/userdata/clock/Time.h"
#include "game/userdata/settings/UserSettings.h"

namespace korvan {

QuestSupporterRequestManager* QuestSupporterRequestManager::getInstance()
{
    static QuestSupporterRequestManager manager;
    return &manager;
}

void QuestSupporterRequestManager::refreshFriendAndSupporterIfRequired()
{
    const long age = Time::now() - UserSettings::getLastFriendUpdatedAt();
    // Renews only what is at least an hour old, and not while somebody keeps a pointer from
    // suspend().
    if (!requesting && suspension.expired() && age >= Time::HOUR
        && UserData::getInstance()->isSupporterAndSpecialQuestUnlocked())
        request();
}

void QuestSupporterRequestManager::request()
{
    requesting = true;
    HttpClient::getInstance()->send(
        std::make_shared<GameServerRequest>("quest/supporter"),
        [this](GameServerRequest&) {
            // Stamped only on success, so after a failure the next call may try again at once.
            UserSettings::setLastFriendUpdatedAt(Time::now());
            requesting = false;
            AssetPreloader::executeSupportersPreload();
        },
        [this](GameServerRequest&) { requesting = false; });
}

std::shared_ptr<void> QuestSupporterRequestManager::suspend()
{
    const auto kept = std::make_shared<char>();
    // The manager doesn't own the pointer: the suspension ends when the caller lets go of it.
    suspension = kept;
    return kept;
}

void QuestSupporterRequestManager::waitForRefresh(std::function<void()> onReady) const
{
    if (requesting)
        QuestSupporterRequestLoadingLayer::create()->showWithQuestSupporterRequest(std::move(onReady));
    else
        onReady();
}

}
