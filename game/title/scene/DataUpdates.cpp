/*
 * Implements the states that check for maintenance and then fetch the player's rows, the master
 * data and the assets. Each step starts some work and hands the title machine the next state from
 * a callback, so control leaves these methods and comes back in a later state. Slow work goes to
 * title.queue, while results are handled in callbacks bound to the life of the scene. New master
 * data leads back through SAVE_OPENING_STATE, where the road to the assets is chosen again. The
 * updater of the master data is shared between the background task and the progress display.
 */
#include "game/title/scene/DataUpdates.h"

#include "game/assets/AssetFileUtils.h"
#include "game/assets/AutoAsset.h"
#include "game/base/StringResource.h"
#include "game/master/MasterData.h"
#include "game/net/GameServerRequest.h"
#include "game/net/HttpClient.h"
#include "game/net/identity/RegisterUser.h"
#include "game/title/MaintenanceManager.h"
#include "game/title/OpeningManager.h"
#include "game/title/look/TitleView.h"
#include "game/title/opening/OpeningSettings.h"
#include "game/title/scene/TitleMachine.h"
#include "game/title/scene/loseRefusedPlayer.h"
#include "game/title/steps/AppState.h"
#include "game/title/steps/Installation.h"
#include "game/title/steps/StateAssetPreparation.h"
#include "game/title/steps/StateUpdateMasterData.h"
#include "game/title/steps/StateUpdateUserData.h"
#include "game/title/steps/catchUpWithPlayer.h"
#include "game/title/steps/runInBackground.h"
#include "game/title/steps/showUpdateRequired.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/userdata/UserData.h"
#include "game/userdata/appdata/AppDataVersion.h"
#include "game/userdata/settings/UserSettings.h"
#include "game/userdata/storage/LocalStorage.h"

namespace korvan {

using namespace engine;
using autoasset::AutoAsset;
using enum TitleState;

namespace {

// A stored player ID is the sole mark of registration, so an empty one sends the player to
// REGISTER_USER.
bool isRegistered()
{
    return !UserData::getInstance()->getID().empty();
}

}

void DataUpdates::checkDevice()
{
    runInBackground(title.queue, installation::forgetOlderApplication,
        whileAlive(&title.scene, [this] { checkStoredMasterData(); }));
}

void DataUpdates::checkStoredMasterData()
{
    installation::checkMasterData();
    // Version 0 means that no master data has been stored, so a failed load is expected and the
    // start goes on. With any other version, a failed load means damaged data, which is deleted
    // before the error leads to INIT and a new load.
    if (MasterData::getInstance()->loadSucceeded() || AppDataVersion::getMasterDataVersion() == 0)
        return title.request(AUTHORIZE_USER);

    runInBackground(title.queue, installation::deleteMasterData,
        whileAlive(&title.scene, [this] { title.fail(tableText("dialog_error_load_master_data"), INIT); }));
}

void DataUpdates::doCheckMaintenance()
{
    title.scene.checkMaintenanceWithUpdate(
        title.requesting(CAN_PLAY), title.requesting(IN_MAINTENANCE), title.requesting(COMMUNICATION_FAILURE), true);
}

// A saved run goes on with the player's rows that it started with.
void DataUpdates::doCanPlay()
{
    if (title.scene.getMaintenanceData())
        MaintenanceManager::getInstance()->setMaintenanceJson(title.scene.getMaintenanceData());
    // A saved run goes straight to SAVE_OPENING_STATE and so passes by UPDATE_USER_DATA. Everybody
    // else reaches that state through CHINESE_USER_LOGIN, also after a registration.
    if (!isRegistered())
        title.request(REGISTER_USER);
    else
        title.request(installation::hasSavedRun() ? SAVE_OPENING_STATE : CHINESE_USER_LOGIN);
}

// The maintenance page is on its way, and leads back to the title.
void DataUpdates::doInMaintenance()
{
    AppState::getInstance()->Exit();
}

void DataUpdates::doUpdateUserData()
{
    // An answer that carries errors arrives here too, not in onFailure. The prohibited quests and
    // the player's rows are taken over before the errors are looked at, but the login is reported
    // only when there are none.
    auto onResult = whileAlive(&title.scene, [this](const auto& errors, const auto& prohibitedQuestIds) {
        OpeningManager::setProhibitedQuestIdList(prohibitedQuestIds);
        catchUpWithPlayer();
        if (!errors.empty())
            return onVersionRefused(errors);

        StateUpdateUserData::reportLogin();
        title.request(SAVE_OPENING_STATE);
    });
    const auto onFailure =
        whileAlive(&title.scene, [this](const GameServerRequest& failed) { leaveWithoutUserData(failed); });
    // The callbacks are captured by copy, because this method has returned by the time the queue
    // runs the task.
    title.queue.async([=] { StateUpdateUserData::update(onResult, onFailure); });
}

// On a full device the next start would end here too, so the player has to hear why. At the store that logs in without
// a tap, it would do so again and again.
void DataUpdates::leaveWithoutUserData(const GameServerRequest& failed)
{
    // The order of the cases matters. An unknown player is dealt with first, then a refusal that
    // brings its own text. What is left shows a dialog only on a shortage of storage or at that
    // store; otherwise the title simply starts over without a word.
    if (failed.getRefusal() == GameServerRequest::Refusal::UnknownPlayer)
        title.fail(loseRefusedPlayer(failed), BACK_TO_TITLE);
    else if (failed.isRefused() && !failed.getErrors().empty())
        title.fail(failed.getErrorText(), BACK_TO_TITLE);
    else if (LocalStorage::getInstance()->getShortage() > 0 || RegisterUser::getInstance()->IsTencent())
        title.failAndOfferRetry(BACK_TO_TITLE);
    else
        title.request(BACK_TO_TITLE);
}

void DataUpdates::onVersionRefused(const std::vector<GameServerError>& errors)
{
    // The client update is looked for first, so it wins when the answer names both codes: new
    // master data would not help an application that is itself too old.
    if (StateUpdateUserData::hasCode(errors, GameServerError::CLIENT_UPDATE_REQUIRED)) {
        showUpdateRequired(title.requesting(BACK_TO_TITLE));
        // IDLE leaves the loading display as it is, so it has to be switched off here, or it would
        // go on behind the dialog.
        title.view->disableLoading();
        title.request(IDLE);
    } else {
        // ERROR is requested without a message of its own, and doError then shows its general text
        // and returns to the title.
        title.request(
            StateUpdateUserData::hasCode(errors, GameServerError::MASTER_UPDATE_REQUIRED) ? AUTO_ASSET_RESET : ERROR);
    }
}

void DataUpdates::doSaveOpeningState()
{
    OpeningManager* opening = OpeningManager::getInstance();
    // There is something to send only between the end of the opening and the first successful
    // save. In all other cases the request is skipped.
    if (!opening->isEnd() || opening->hasSaved())
        return chooseRoadToAssets();

    auto onSuccess = whileAlive(&title.scene, [this, opening](auto&) {
        opening->saved(false);
        chooseRoadToAssets();
    });
    // The flag tells whether the server asks for new master data. If not, the retry enters
    // SAVE_OPENING_STATE again and sends the same request once more.
    auto onHandled = whileAlive(&title.scene, [this](bool needsMasterUpdate) {
        if (needsMasterUpdate)
            title.request(AUTO_ASSET_RESET);
        else
            title.failAndOfferRetry(SAVE_OPENING_STATE);
    });
    auto onFailure =
        whileAlive(&title.scene, [onHandled](auto& failed) { failed.handleErrors(onHandled, true, false, true); });
    HttpClient::getInstance()->send(openingSettings::createSeenRequest(openingSettings::OPENING), onSuccess, onFailure);
}

// A saved run skips the server's version check, so what the login announced counts here. The run goes on with the new
// tables, since the content host may have dropped the files of the old ones.
void DataUpdates::chooseRoadToAssets()
{
    // This has to come first: AUTO_ASSET_RESET leads through UPDATE_MASTER_DATA and, for a
    // registered player, back to this choice, which then takes one of the other branches. An empty
    // link status passes by the token check, since there is no link to complete.
    if (AppDataVersion::isMasterDataOutdated() || !installation::hasAssetList())
        title.request(AUTO_ASSET_RESET);
    else if (OpeningManager::getInstance()->isUserDataReloadRequired)
        title.request(MIGRATION_VERIFY_SUCCESS);
    else
        title.request(UserSettings::getDavoziAuthStatus().empty() ? CONFIRM_DAVOZI_CONNECT : CHECK_DAVOZI_TOKEN);
}

void DataUpdates::doDeleteAsset()
{
    // The downloads are deleted only after the reset has called back, and the next state is
    // requested only after the deletion has ended.
    AutoAsset::getInstance()->reset(whileAlive(&title.scene,
        [this] { runInBackground(title.queue, installation::deleteDownloads, title.requesting(AUTO_ASSET_RESET)); }));
}

void DataUpdates::doAutoAssetReset()
{
    // Downloads are resumed before the next state is requested, so that UPDATE_MASTER_DATA starts
    // with them running.
    AutoAsset::getInstance()->reset([onReset = title.requesting(UPDATE_MASTER_DATA)] {
        AssetFileUtils::resumeAssetDownload();
        onReset();
    });
}

void DataUpdates::doUpdateMasterData()
{
    LayoutLoader::getInstance()->resetFontBaseSize();
    // Each attempt gets a new updater, so a retry counts its progress from the start. The bound
    // function holds its own share of it, which keeps the updater alive in the background even if
    // this object goes first.
    masterDataUpdater = std::make_shared<StateUpdateMasterData>();
    runInBackground(title.queue, std::bind_front(&StateUpdateMasterData::update, masterDataUpdater),
        whileAlive(&title.scene, [this](bool succeeded) { onMasterDataUpdated(succeeded); }));
}

void DataUpdates::onMasterDataUpdated(bool succeeded)
{
    // Emptying the member stops the progress display, while the local share keeps the updater
    // alive long enough to be asked for the room it needed.
    const auto updater = std::exchange(masterDataUpdater, nullptr);
    if (!succeeded)
        title.failAndOfferRetry(UPDATE_MASTER_DATA, updater->getNeededRoom());
    else if (OpeningManager::getInstance()->isUserDataReloadRequired)
        title.request(UPDATE_USER_DATA);
    else
        title.request(isRegistered() ? SAVE_OPENING_STATE : REGISTER_USER);
}

void DataUpdates::updateMasterDataProgress()
{
    // The updater is gone between the end of the work and the entry into the next state, and the
    // scene may still call this in that frame.
    if (!masterDataUpdater)
        return;

    // The counts are turned into floats before the division, which would otherwise cut the
    // fraction down to 0. With 3 of 12 done the bar stands at 0.25. A total of 0, before the
    // amount is known, gives an empty bar instead of a division by zero. From the second part on
    // the text is kept, so its dots run on.
    const auto done = static_cast<float>(masterDataUpdater->getCurrent());
    const auto total = static_cast<float>(masterDataUpdater->getTotal());
    title.view->setLoadingMessage(tableText("common_loading_data_update"), total < 1 ? 0 : done / total, done >= 2);
}

void DataUpdates::doAssetPreparation()
{
    // The notice was started by PLAY_LOST_DESCRIPTION and plays while the start-up goes on. This
    // is where the start-up waits for it, by entering the same state again until the notice has
    // ended.
    if (title.view->isPlayingLostDescription())
        return title.enterAgain();

    // Without master data a second try at the assets could not succeed, so version 0 goes back to
    // AUTO_ASSET_RESET, which fetches the tables first. Otherwise only this state is repeated.
    auto onDone = whileAlive(&title.scene, [this](bool succeeded) {
        if (succeeded)
            checkFont();
        else
            title.failAndOfferRetry(AppDataVersion::getMasterDataVersion() == 0 ? AUTO_ASSET_RESET : ASSET_PREPARATION);
    });
    StateAssetPreparation::update(onDone, false);
}

// Fonts that have vanished are forgotten, so that the next start fetches them, and the master data with them.
void DataUpdates::checkFont()
{
    StateAssetPreparation::checkFont(whileAlive(&title.scene, [this](const std::vector<std::string>& missing) {
        if (missing.empty())
            return title.request(installation::hasSavedRun() ? RESUME_BIKE_SCENE : BEFORE_RUNNING_APP);

        // Both marks are set before the dialog appears, so they hold even if the player closes the
        // application instead of answering it.
        AutoAsset::getInstance()->forgetDownloads(missing);
        installation::requireMasterUpdate();
        title.failAndOfferRetry(BACK_TO_TITLE);
    }));
}

}
