/*
 * Looks after what the installation keeps on the device: the saved run, the master data, the asset
 * lists and the downloads. A master data version of 0 is the mark that new data is needed, and the
 * functions that invalidate the data set it through requireMasterUpdate(). Where master data is
 * thrown away, the saved run goes with it.
 */
#include "game/title/steps/Installation.h"

#include "game/assets/AssetFileUtils.h"
#include "game/assets/AutoAsset.h"
#include "game/base/LazyJSON.h"
#include "game/base/Resources.h"
#include "game/master/MasterData.h"
#include "game/master/owned/Unit2.h"
#include "game/master/player/UserInfoMaster.h"
#include "game/net/GameServerError.h"
#include "game/userdata/UserData.h"
#include "game/userdata/appdata/AppDataSnapshot.h"
#include "game/userdata/appdata/AppDataVersion.h"
#include "game/userdata/decks/Deck.h"
#include "game/userdata/settings/UserSettings.h"
#include "game/userdata/storage/LocalStorage.h"

namespace korvan::installation {

namespace {

// "" for a unit that is gone.
std::string kindOf(const std::string& unitId)
{
    const auto unit = Unit2::get(unitId);
    return unit ? unit->getUnitMasterId() : "";
}

}

bool hasSavedRun()
{
    return !AppData::getInstance()->get(AppDataSnapshot::KEY_BATTLE).empty();
}

void deleteSavedRun()
{
    if (hasSavedRun())
        AppData::getInstance()->deleteData(AppDataSnapshot::KEY_BATTLE);
}

bool savedRunFitsDeck()
{
    const JsonPtr run = json::parse(AppData::getInstance()->get(AppDataSnapshot::KEY_BATTLE));
    // A run that recorded no deck can't contradict the present one and counts as fitting.
    if (!LazyJSON::getArrayByPath(run.get(), "deckUnitIDInfo"))
        return true;
    const auto saved = LazyJSON::getStringVectorByPath(run.get(), "deckUnitIDInfo");
    std::vector<std::string> current;
    for (const auto& [slot, unitId] : UserData::getInstance()->getCurrentDeck()) {
        if (!unitId.empty())
            current.push_back(kindOf(unitId));
    }
    // Compares kinds of unit, not single units, and asks whether the present deck is the beginning
    // of the saved one. Present {a, b} fits saved {a, b, c}, but neither {a, c} nor {a}. An empty
    // deck fits any run.
    return std::ranges::mismatch(current, saved).in1 == current.end();
}

// Newer data may come out while a start or an update is under way. The next one leads back to the run.
bool endsSavedRun(const GameServerError& error)
{
    // Both ends of the range count: 10100201 and 10100211 end the run, 10100200 doesn't.
    return error.code != GameServerError::MASTER_UPDATE_REQUIRED
        && (error.code == 10100102 || (error.code >= 10100201 && error.code <= 10100211));
}

bool hasAssetList()
{
    return LocalStorage::exists(AssetFileUtils::getCurrentDefinitionPath())
        || LocalStorage::exists(AssetFileUtils::getNewDefinitionPath());
}

void forgetOlderApplication()
{
    if (!UserSettings::getIsAppUpdated())
        return;

    AssetFileUtils::deleteFile(AssetFileUtils::getCurrentDefinitionPath());
    AssetFileUtils::deleteFile(AssetFileUtils::getNewDefinitionPath());
    requireMasterUpdate();
    deleteSavedRun();
    UserSettings::setLastDropRankingDataAt(0);
    // Comes last, so a start that is cut short before it doesn't count the new version as dealt
    // with.
    UserSettings::updateLastAppVersion();
}

void checkMasterData()
{
    // One entry serves as a probe: if level 1 is missing, the master data is taken as unusable.
    if (!UserInfoMaster::get("1")->getByLevel(1))
        requireMasterUpdate();
}

void requireMasterUpdate()
{
    if (AppDataVersion::getMasterDataVersion() != 0)
        AppDataVersion::setMasterDataVersion(0);
}

void deleteMasterData()
{
    // The folder is found by the version, so it must be removed before requireMasterUpdate() sets
    // that to 0.
    LocalStorage::removeDirectory(MasterData::getFolderOfVersion(AppDataVersion::getMasterDataVersion()));
    requireMasterUpdate();
    deleteSavedRun();
}

void deleteDownloads()
{
    const std::string assetRoot = LocalStorage::getInstance()->getAssetFilePath("");
    LocalStorage::removeDirectory(assetRoot);
    // The root is created again at once, so later downloads find a directory to go into.
    LocalStorage::createDirectory(assetRoot);
    deleteMasterData();
    UserSettings::setMusicOptionMasterId(UserSettings::DEFAULT_MUSIC_OPTION_MASTER_ID);
}

bool loadPackagedTexts()
{
    const std::string table = Resources::getPath(Resources::Misc::StringsList);
    return AssetFileUtils::initializeStringResource(autoasset::AutoAsset::getInstance()->getAssetPath(nullptr, table));
}

}
