/*
 * Lays single tables over the regular master data. Replacement files are only fetched and stored
 * here, through the same fetch as the archive, so they show up in its progress too; the static
 * methods instead add rows straight to the loaded store.
 */
#include "game/title/steps/StateUpdateMasterData.h"

#include "game/base/Deployment.h"
#include "game/master/MasterData.h"
#include "game/master/store/MasterGeneration.h"
#include "game/net/DebugParameter.h"
#include "game/net/SimpleHttpRequest.h"
#include "game/userdata/storage/LocalStorage.h"

#include <algorithm>

namespace korvan {

namespace {

bool addRows(const std::string& type, std::string_view text)
{
    const bool isAdded = MasterData::getInstance()->insertObjectAsRowAndResize(type, json::parse(text));
    // Advances whether or not the insert has succeeded.
    MasterGeneration::advance();
    return isAdded;
}

}

void StateUpdateMasterData::loadReplaceMasterDataJson()
{
    // The list names the tables to fetch, so without it no single file is tried.
    if (fetchReplacement(MasterData::REPLACEMENT_LIST_NAME))
        loadReplaceMasterDataFiles();
}

void StateUpdateMasterData::loadReplaceMasterDataFiles()
{
    // A type "unit" of kind "fbs" is fetched as "unit.dat", of any other kind as "unit.json". One
    // that can't be fetched doesn't stop the rest.
    for (const auto& [type, kind] : MasterData::getInstance()->getReplacedList(true))
        fetchReplacement(type + (kind == "fbs" ? ".dat" : ".json"));
}

bool StateUpdateMasterData::fetchReplacement(const std::string& fileName)
{
    const std::string folder =
        Deployment::current().masterReplacementUrl + DebugParameter::getInstance()->getRemoteMasterDataPath();
    return fetch(folder + "/" + fileName, MasterData::getReplacementPath(fileName));
}

bool StateUpdateMasterData::processMasterData(const std::string& type, const std::string& path)
{
    SimpleHttpRequest table(Deployment::current().getBaseEndpoint() + "static/" + path);
    table.send();
    return table.isSuccess() && addRows(type, table.getResponseData());
}

bool StateUpdateMasterData::processEachMasterData(const std::map<std::string, std::string>& fileNamesByType)
{
    // Stops at the first table that fails; rows added before it stay. An empty map counts as
    // success.
    return std::ranges::all_of(fileNamesByType,
        [](const auto& table) { return processMasterData(table.first, "masterdata/" + table.second); });
}

bool StateUpdateMasterData::processMasterDataFromFile(const std::string& type, const std::string& path)
{
    return addRows(type, LocalStorage::getInstance()->getResourcesFileData(path).value_or(""));
}

}
