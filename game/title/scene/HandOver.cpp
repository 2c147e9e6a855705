/*
 * Carries out the last states of the title. A saved run first makes a small request to the server;
 * its answer decides whether the run is resumed, dropped or left for a later try. All other starts
 * pass through BEFORE_RUNNING_APP and CHECK_TUTORIAL, and from there to the lesson, the secret
 * opening or the home, whose files are fetched before it opens. The errors of a failed request are
 * kept in a member, because the state that judges them is entered later.
 */
#include "game/title/scene/HandOver.h"

#include "engine/actions/Actions.h"
#include "game/app/loading/describeStorageShortage.h"
#include "game/app/openScreen.h"
#include "game/base/StringResource.h"
#include "game/battle/rules/BikeState.h"
#include "game/battle/scene/BikeLoadingScene.h"
#include "game/master/tutorial/TutorialType.h"
#include "game/net/GameServerRequest.h"
#include "game/net/HttpClient.h"
#include "game/platform/host/SystemControl.h"
#include "game/screens/home/HomeScene.h"
#include "game/title/OpeningManager.h"
#include "game/title/look/TitleView.h"
#include "game/title/scene/TitleMachine.h"
#include "game/title/steps/Installation.h"
#include "game/title/steps/beginPlay.h"
#include "game/title/steps/startBattleTutorial.h"
#include "game/userdata/UserData.h"
#include "game/userdata/clock/Time.h"
#include "game/userdata/player/isTeaching.h"
#include "game/userdata/settings/UserSettings.h"

namespace korvan {

using namespace engine;
using enum TitleState;

namespace {

constexpr float SECONDS_BEFORE_HOME = 0.5f;

}

// Any answer renews the chain of signatures, which the run needs for its own calls.
void HandOver::doResumeBikeScene()
{
    auto time = std::make_shared<GameServerRequest>("time");
    time->setForceBlankSignature();

    // The errors are copied before they are handled, since doUpdateLastSignatureFailure reads them
    // in a later frame. The flag from handleErrors is ignored: whatever it says, that state
    // decides how to go on.
    auto onFailure = whileAlive(&title.scene, [this](GameServerRequest& failed) {
        lastErrors = failed.getErrors();
        failed.handleErrors([goOn = title.requesting(UPDATE_LAST_SIGNATURE_FAILURE)](bool) { goOn(); }, false, false);
    });
    HttpClient::getInstance()->send(
        time, whileAlive(&title.scene, [this](auto&) { title.request(UPDATE_LAST_SIGNATURE_SUCCESS); }), onFailure);
}

void HandOver::doUpdateLastSignatureSuccess()
{
    // A quest that has been prohibited since the run was saved can't be resumed. The saved run had
    // let the start pass by UPDATE_USER_DATA, so that step is made up for now, and with the run
    // deleted the start then takes the ordinary road.
    if (BikeState::getInstance()->isProhibitedToBeResumedQuest()) {
        installation::deleteSavedRun();
        return title.request(UPDATE_USER_DATA);
    }

    title.view->showFinished();
    beginPlay();
    BikeLoadingScene::resumeSavedRun();
}

void HandOver::doUpdateLastSignatureFailure()
{
    // Only an error that ends the run costs the player the run. After any other failure it is
    // kept, and the next pass through the title tries to resume it again.
    auto fatal = std::ranges::find_if(lastErrors, installation::endsSavedRun);
    if (fatal == lastErrors.end())
        return title.fail(tableText("dialog_back_to_title"), BACK_TO_TITLE);

    // The run is deleted before the dialog is shown, so that the way back to the title doesn't
    // lead into the same refusal.
    installation::deleteSavedRun();
    title.fail(tableText("dialog_error_unknown_back_to_title", fatal->code), BACK_TO_TITLE);
}

void HandOver::doBeforeRunningApp()
{
    UserData* userData = UserData::getInstance();
    userData->syncPushTutorailChannel();
    if (title.isMigrated)
        userData->syncPushQuestChannel();
    beginPlay();
    title.request(CHECK_TUTORIAL);
}

void HandOver::doCheckTutorial()
{
    // Marked here and not when the notice starts, so a start-up that breaks off earlier shows the
    // notice again. doAuthorizeSuccess reads the mark.
    if (!UserSettings::sawLost())
        UserSettings::setUserSawLost(true);
    // A progress of 0 starts the lesson, and from 1 on the start continues with RUNNING_APP.
    title.request(UserData::getInstance()->getTutorialProgress() < 1 ? START_TUTORIAL : RUNNING_APP);
}

void HandOver::doStartTutorial()
{
    startBattleTutorial(title.scene, [this] { title.failAndOfferRetry(START_TUTORIAL); });
}

void HandOver::doRunningApp()
{
    // The secret opening takes precedence over lesson and home. The flag was set by a tap after an
    // opening or by the timer of a title left alone.
    if (title.isSecretOpeningRequested) {
        OpeningManager::getInstance()->startSecretOpening(title.isReturnFromOpening);
        return SystemControl::getInstance()->setPowerSavingMode(true);
    }

    if (!isTeaching(TutorialType::BIKE))
        return goHome();

    title.view->showFinished();
    title.request(START_TUTORIAL);
}

void HandOver::goHome()
{
    // The time is read once and used both to choose the files and to open the home, so the home
    // that opens is the one whose files were fetched, however long the download took.
    const long now = Time::now();
    const auto contents = HomeScene::getArgumentsAtTime(now);
    // The flag is shared by all copies of the callback. The first call finds false and sets the
    // text anew; later calls find true and keep it.
    auto onProgress = [this, hasBegun = std::make_shared<bool>()](float fraction) {
        title.view->setLoadingMessage(
            tableText("common_loading_resource_update"), fraction, std::exchange(*hasBegun, true));
    };
    auto onReady = [this, now, contents](const AssetToken& token) {
        title.view->showFinished();
        // The pause is spent on decoding, so that building the home stalls no frame.
        pictureLoader = AsyncResourceLoader::create();
        // No callback is given, since nothing waits for the pictures: the home opens after the
        // pause whether or not they are all decoded.
        pictureLoader->initWithFiles(token, nullptr, AsyncResourceLoader::findPictures(filesOf<HomeScene>(contents)));
        title.scene.runAction(
            actions::after(SECONDS_BEFORE_HOME, [token, now] { HomeScene::openFromTitle(token, now); }));
    };
    // A retry goes back to BEFORE_RUNNING_APP, so the tutorial is checked again before the home is
    // prepared anew.
    auto onFailure = [this] { title.fail(getFailureText("dialog_error_asset_download"), BEFORE_RUNNING_APP); };
    OpeningManager::prepareAssets(HomeScene::getAllAssets(contents),
        { whileAlive(&title.scene, onProgress), whileAlive(&title.scene, onReady),
            whileAlive(&title.scene, onFailure) });
}

}
