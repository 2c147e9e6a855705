/*
 * Leads a player from the maintenance check through consent, registration, user data, master data
 * and assets to the point where a saved run resumes or the app starts. Slow work runs on
 * sceneQueue or behind callbacks, and its outcome comes back as a request for the next state. A
 * saved run, a pending reload of the user data and the recorded master data version each change
 * the route. Failures offer a retry, lead to ERROR or return to the title.
 */
#include "game/assets/AssetFileUtils.h"
#include "game/assets/AutoAsset.h"
#include "game/base/StringResource.h"
#include "game/net/GameServerRequest.h"
#include "game/net/HttpClient.h"
#include "game/screens/other/AgreeDialog.h"
#include "game/title/OpeningManager.h"
#include "game/title/look/TitleView.h"
#include "game/title/scene/OpeningScene.h"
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

namespace korvan {

using namespace engine;
using autoasset::AutoAsset;
using enum TitleState;

namespace {

// The two consents are stored separately, and having given just one of them still brings up the
// dialog.
bool hasAgreedToTerms()
{
    return UserSettings::alreadyAgreed() && UserSettings::getAgreedPrivacyPolicy();
}

bool isRegistered()
{
    return !UserData::getInstance()->getID().empty();
}

}

void OpeningScene::doCheckMaintenance()
{
    checkMaintenanceWithUpdate(
        requesting(CAN_PLAY), requesting(IN_MAINTENANCE), requesting(COMMUNICATION_FAILURE), true);
}

// A saved run goes on with the rows that it started with.
void OpeningScene::doCanPlay()
{
    // The dialog waits until the lost description has finished playing; until then the state keeps
    // entering itself. After consent CAN_PLAY is requested again, and this time the check passes.
    if (!hasAgreedToTerms())
        return view->isPlayingLostDescription() ? enterAgain() : showAgreeDialog(requesting(CAN_PLAY));

    if (!isRegistered())
        request(REGISTER_USER);
    else
        request(installation::hasSavedRun() ? SAVE_OPENING_STATE : CHINESE_USER_LOGIN);
}

// Nobody plays without having agreed. The back key refuses.
void OpeningScene::showAgreeDialog(Callback onAgreed)
{
    view->disableLoading();
    // The back key works only while the dialog is open. It is switched off again when the answer
    // arrives, before the start-up goes on.
    setAndroidBackKeyEnabled(true);
    AgreeDialog::ask(whileAlive(this, [this, onAgreed](bool hasAgreed) {
        setAndroidBackKeyEnabled(false);
        hasAgreed ? onAgreed() : request(BACK_TO_TITLE);
    }));
    request(IDLE);
}

// The maintenance page is on its way, and leads back to the title.
void OpeningScene::doInMaintenance()
{
    AppState::getInstance()->Exit();
}

void OpeningScene::doUpdateUserData()
{
    auto onResult = whileAlive(this, [this](const auto& errors, const auto& prohibitedQuestIds) {
        OpeningManager::setProhibitedQuestIdList(prohibitedQuestIds);
        catchUpWithPlayer();
        // Errors can come with an answer that did arrive, so the quest list is taken over in
        // either case, but the login is reported only when there are none. giveUp handles an
        // update that failed altogether.
        if (!errors.empty())
            return onVersionRefused(errors);

        StateUpdateUserData::reportLogin();
        request(SAVE_OPENING_STATE);
    });
    sceneQueue.async([onResult, giveUp = requesting(BACK_TO_TITLE)] { StateUpdateUserData::update(onResult, giveUp); });
}

// The client check comes first: if both codes are present, the player is sent to update the app
// and no tables are fetched. With the master code alone the tables are fetched anew, and with
// neither the machine goes to ERROR.
void OpeningScene::onVersionRefused(const std::vector<GameServerError>& errors)
{
    if (StateUpdateUserData::hasCode(errors, GameServerError::CLIENT_UPDATE_REQUIRED)) {
        showUpdateRequired(requesting(BACK_TO_TITLE));
        view->disableLoading();
        request(IDLE);
    } else {
        request(
            StateUpdateUserData::hasCode(errors, GameServerError::MASTER_UPDATE_REQUIRED) ? AUTO_ASSET_RESET : ERROR);
    }
}

void OpeningScene::doSaveOpeningState()
{
    OpeningManager* opening = OpeningManager::getInstance();
    // Only an opening that is finished and not yet saved needs the request; all others go straight
    // on.
    if (!opening->isEnd() || opening->hasSaved())
        return chooseRoadToAssets();

    auto onSuccess = whileAlive(this, [this, opening](auto&) {
        opening->saved(false);
        chooseRoadToAssets();
    });
    auto onHandled = whileAlive(this, [this](bool needsMasterUpdate) {
        if (needsMasterUpdate)
            request(AUTO_ASSET_RESET);
        else
            failAndOfferRetry(SAVE_OPENING_STATE);
    });
    auto onFailure = whileAlive(this, [onHandled](auto& failed) { failed.handleErrors(onHandled, true, false, true); });
    HttpClient::getInstance()->send(
        OpeningManager::createSeenRequest(OpeningManager::OPENING_SETTING), onSuccess, onFailure);
}

// A saved run skips the server's version check, so tables that are known to be gone are fetched from here too.
void OpeningScene::chooseRoadToAssets()
{
    // Version 0 here against a non-zero version from the server means that the tables are gone: 0
    // and 57 lead to AUTO_ASSET_RESET. With 0 and 0 the server has named no version, and this test
    // alone fetches nothing.
    const bool lacksTables =
        AppDataVersion::getMasterDataVersion() == 0 && AppDataVersion::getResponseMasterDataVersion() != 0;
    // The order matters. Missing tables or a missing asset list come before everything else, then
    // a migration whose reload is still pending, and the partner link last: an empty status asks
    // the player, a stored one is checked.
    if (lacksTables || !installation::hasAssetList())
        request(AUTO_ASSET_RESET);
    else if (OpeningManager::getInstance()->isUserDataReloadRequired)
        request(MIGRATION_VERIFY_SUCCESS);
    else
        request(UserSettings::getDavoziAuthStatus().empty() ? CONFIRM_DAVOZI_CONNECT : CHECK_DAVOZI_TOKEN);
}

void OpeningScene::doDeleteAsset()
{
    // AutoAsset is reset before the files are deleted on the queue, and AUTO_ASSET_RESET follows
    // only when the deletion is done.
    AutoAsset::getInstance()->reset(whileAlive(this,
        [this] { runInBackground(sceneQueue, installation::deleteDownloads, requesting(AUTO_ASSET_RESET)); }));
}

void OpeningScene::doAutoAssetReset()
{
    // The lambda holds nothing but the request callback, so the download resumes even if the scene
    // has gone meanwhile. It resumes before the master data update is requested.
    AutoAsset::getInstance()->reset([onReset = requesting(UPDATE_MASTER_DATA)] {
        AssetFileUtils::resumeAssetDownload();
        onReset();
    });
}

void OpeningScene::doUpdateMasterData()
{
    LayoutLoader::getInstance()->resetFontBaseSize();
    // Shared between the scene, which reads the progress, and the bound call on the queue, which
    // keeps the updater alive if the scene goes first.
    masterDataUpdater = std::make_shared<StateUpdateMasterData>();
    runInBackground(sceneQueue, std::bind_front(&StateUpdateMasterData::update, masterDataUpdater),
        whileAlive(this, [this](bool succeeded) { onMasterDataUpdated(succeeded); }));
}

void OpeningScene::onMasterDataUpdated(bool succeeded)
{
    // Dropped first, which stops updateMasterDataProgress from writing over the display of the
    // states that follow.
    masterDataUpdater = nullptr;
    if (!succeeded)
        failAndOfferRetry(UPDATE_MASTER_DATA);
    else if (OpeningManager::getInstance()->isUserDataReloadRequired)
        request(UPDATE_USER_DATA);
    else
        request(isRegistered() ? SAVE_OPENING_STATE : REGISTER_USER);
}

void OpeningScene::updateMasterDataProgress()
{
    // Null except while an update is running, so calls at other times do nothing.
    if (!masterDataUpdater)
        return;

    const auto done = static_cast<float>(masterDataUpdater->getCurrent());
    const auto total = static_cast<float>(masterDataUpdater->getTotal());
    // A total below 1 means there is nothing to divide by yet, and the bar stays at 0; 30 of 120
    // gives 0.25. The dots run on only from the second finished item.
    view->setLoadingMessage(tableText("common_loading_data_update"), total < 1 ? 0 : done / total, done >= 2);
}

void OpeningScene::doAssetPreparation()
{
    // Preparation waits for the lost description too, entering this state again until it has
    // ended.
    if (view->isPlayingLostDescription())
        return enterAgain();

    auto onDone = whileAlive(this, [this](bool succeeded) {
        // With master data version 0 a retry of the preparation alone would still lack the tables,
        // so the retry starts at AUTO_ASSET_RESET, which leads through the master data update.
        // Otherwise only the preparation is repeated.
        if (succeeded)
            checkFont();
        else
            failAndOfferRetry(AppDataVersion::getMasterDataVersion() == 0 ? AUTO_ASSET_RESET : ASSET_PREPARATION);
    });
    StateAssetPreparation::update(onDone, false);
}

// Fonts that have vanished are forgotten, so that the next start fetches them, and the master data with them.
void OpeningScene::checkFont()
{
    StateAssetPreparation::checkFont(whileAlive(this, [this](const std::vector<std::string>& missing) {
        // The last fork of the updates: with all fonts present, a saved run is resumed and
        // everyone else goes on to the app.
        if (missing.empty())
            return request(installation::hasSavedRun() ? RESUME_BIKE_SCENE : BEFORE_RUNNING_APP);

        AutoAsset::getInstance()->forgetDownloads(missing);
        installation::requireMasterUpdate();
        failAndOfferRetry(BACK_TO_TITLE);
    }));
}

}
