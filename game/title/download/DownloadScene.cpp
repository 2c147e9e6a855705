/*
 * Carries out the steps of the AppState machine behind a loading layer, at the start of the game
 * or as an update pushed over a running one. The machine names a state, onNotified() schedules the
 * method for it, and that method ends by telling the machine to go on with ExecState(), to run
 * again with StartState(), or to turn to an error or the master data. The last steps go through
 * finish(), which hands over to the callback of whoever pushed the update, or else to the next
 * screen.
 */
#include "game/title/download/DownloadScene.h"

#include "game/app/loading/describeStorageShortage.h"
#include "game/app/openScreen.h"
#include "game/assets/AssetFileUtils.h"
#include "game/assets/AutoAsset.h"
#include "game/base/StringResource.h"
#include "game/base/callIfSet.h"
#include "game/battle/scene/BikeLoadingScene.h"
#include "game/master/tutorial/TutorialType.h"
#include "game/net/GameServerRequest.h"
#include "game/net/HttpClient.h"
#include "game/platform/host/SystemControl.h"
#include "game/screens/home/HomeScene.h"
#include "game/title/OpeningManager.h"
#include "game/title/steps/AppState.h"
#include "game/title/steps/Installation.h"
#include "game/title/steps/StateAssetPreparation.h"
#include "game/title/steps/StateRegisterUser.h"
#include "game/title/steps/StateUpdateMasterData.h"
#include "game/title/steps/StateUpdateUserData.h"
#include "game/title/steps/beginPlay.h"
#include "game/title/steps/runInBackground.h"
#include "game/title/steps/showUpdateRequired.h"
#include "game/title/steps/startBattleTutorial.h"
#include "game/ui/dialogs/CommonDialog.h"
#include "game/ui/layers/LoadingLayer.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/userdata/Refetch.h"
#include "game/userdata/UserData.h"
#include "game/userdata/clock/Time.h"
#include "game/userdata/player/isTeaching.h"
#include "game/userdata/settings/UserSettings.h"
#include "game/userdata/storage/LocalStorage.h"

namespace korvan {

using namespace engine;

namespace {

// In seconds. It caps the doubling in restartLater().
constexpr float LONGEST_RESTART_PAUSE = 30;
// The name under which finish() schedules its next look, and by which onNotified() calls it off.
constexpr char FINISH[] = "finish";

AppState& machine()
{
    return *AppState::getInstance();
}

// Until the answer to "user_data", an update hears of anything newer by itself. Afterwards it prepares the files of the
// data that it has, and has to begin anew.
bool isPastVersionCheck()
{
    return machine().isAt(AppState::RUNNING_APP) || machine().isAt(AppState::RESUME_BIKE_SCENE);
}

}

// Only prepares the scene. No step runs until updateMasterData() or execState() has made it an
// observer of the machine.
bool DownloadScene::init()
{
    if (!SceneBase::init())
        return false;

    setAndroidBackKeyEnabled(false);
    // A change of day can wait: its dialog would leave in the middle of an update.
    setSkipReboot(true);
    // Switched on again by the destructor, so it is off just as long as the scene exists.
    SystemControl::getInstance()->setPowerSavingMode(false);
    scheduleUpdate();

    loadingLayer = add(LoadingLayer::create());
    return true;
}

DownloadScene::~DownloadScene()
{
    SystemControl::getInstance()->setPowerSavingMode(true);
    // The machine is shared and outlives the scene, so it must not keep a pointer to it.
    machine().removeObserver(this);
}

void DownloadScene::pushUpdate(bool resetOnUpdate, Callback onFinish)
{
    // There is no second update over a first. One that is past the version check starts over, and
    // an earlier one simply goes on; either way the scene in front keeps its own callback and
    // resetOnUpdate.
    if (dynamic_cast<DownloadScene*>(Director::getInstance().getFrontScene())) {
        if (isPastVersionCheck())
            machine().goUpdateMasterDataState();
        return;
    }

    // The machine is started before the scene is pushed. That works because onNotified() only
    // schedules the step, which then runs once the scene is on the stage.
    auto scene = create();
    scene->setResetOnUpdate(resetOnUpdate);
    scene->setOnFinishCallback(std::move(onFinish));
    scene->updateMasterData();
    Director::getInstance().pushScene(scene);
}

void DownloadScene::updateMasterData()
{
    // Observes first, so that the scene hears of the very state that it asks for in the next line.
    machine().addObserver(this);
    machine().goUpdateMasterDataState();
}

void DownloadScene::execState()
{
    machine().addObserver(this);
    // INIT_DID_FINISHED has no entry in the table of steps, so no step would move the machine on
    // from it; it is told to go on here. From a later state the machine is started again, and at
    // INIT it is left alone.
    if (machine().isAt(AppState::INIT_DID_FINISHED))
        machine().ExecState();
    else if (!machine().isAt(AppState::INIT))
        machine().StartState();
}

// A step runs from a timer: never inside the machine's own run, and only while this scene is on the stage.
void DownloadScene::onNotified(const std::string& stateName)
{
    static const std::map<std::string, void (DownloadScene::*)()> STEPS = {
        { AppState::INIT, &DownloadScene::doInit },
        { AppState::CHECK_MAINTENANCE, &DownloadScene::doCheckMaintenance },
        { AppState::UPDATE_MASTER_DATA, &DownloadScene::doUpdateMasterData },
        { AppState::REGISTER_USER, &DownloadScene::doRegisterUser },
        { AppState::UPDATE_USER_DATA, &DownloadScene::doUpdateUserData },
        { AppState::CONFIRM_DAVOZI_CONNECT, &DownloadScene::doConfirmDavoziConnect },
        { AppState::REQUEST_DAVOZI_OTP, &DownloadScene::doRequestDavoziOtp },
        { AppState::CHECK_DAVOZI_TOKEN, &DownloadScene::doCheckDavoziToken },
        { AppState::REQUEST_DAVOZI_CONNECTION, &DownloadScene::doRequestDavoziConnection },
        { AppState::SHOW_DAVOZI_CONNECTED_DIALOG, &DownloadScene::doShowDavoziConnectedDialog },
        { AppState::ASSET_PREPARATION, &DownloadScene::doAssetPreparation },
        { AppState::RUNNING_APP, &DownloadScene::doRunningApp },
        { AppState::RESUME_BIKE_SCENE, &DownloadScene::doResumeBikeScene },
        { AppState::ERROR, &DownloadScene::doError },
    };
    unschedule(FINISH); // when it has begun anew meanwhile
    // A state without an entry schedules nothing. The delay of 0 puts the step off to the scene's
    // next timer run.
    if (auto step = STEPS.find(stateName); step != STEPS.end())
        scheduleOnce(stateName, 0, std::bind_front(step->second, this));
}

void DownloadScene::update(float)
{
    // The updater is set only from runMasterUpdate() until its result is in, so outside that time
    // the other steps' messages stay untouched.
    if (!masterDataUpdater)
        return;

    const bool isDownloading = masterDataUpdater->getType() == StateUpdateMasterData::DOWNLOAD;
    const int total = masterDataUpdater->getTotal();
    // Without a total there is no count to show. With 12 of 40 done the status reads "12/40".
    show(isDownloading ? "common_download_master_data" : "common_update_master_data",
        total > 0 ? fmt::format("{}/{}", masterDataUpdater->getCurrent(), total) : "");
}

void DownloadScene::show(const std::string& textKey, const std::string& status)
{
    // Until the text table is loaded no key can be looked up, so the message shown before stays,
    // which may be the empty one.
    const std::string message = StringResource::getInstance()->isInitialized() ? tableText(textKey) : shownMessage;
    // update() comes here every frame during a download, so the layer is touched only when
    // something has changed.
    if (message == shownMessage && status == shownStatus)
        return;

    shownMessage = message;
    shownStatus = status;
    loadingLayer->setMessageAndStatue(message, status);
}

void DownloadScene::failWith(const std::string& textForTitle, const std::string& textForRetry, int64_t neededBytes)
{
    // The choice of text has to match doError(), which reads the same flag: with resetOnUpdate the
    // player ends up at the title, and without it the update is tried again.
    machine().goErrorState(getFailureText(resetOnUpdate ? textForTitle : textForRetry, neededBytes));
}

// Each round waits twice as long as the last, to spare a server that is in trouble. Only the player can help a device
// that is full.
void DownloadScene::restartLater()
{
    // A full device gets no timer. The next try starts when the player has answered the notice.
    if (const int64_t shortage = LocalStorage::getInstance()->getShortage(); shortage > 0) {
        CommonDialog::createNotice(nullptr, describeStorageShortage(shortage), [] { machine().StartState(); })->show();
        return;
    }
    // With a count of 0 the pause is 1 second, with 3 it is 8, and with 5 it would be 32 and is
    // cut to 30. The count goes up after it has been used.
    const float pause = std::min(std::exp2(static_cast<float>(restartCount++)), LONGEST_RESTART_PAUSE);
    scheduleOnce("restart", pause, [] { machine().StartState(); });
}

// Which knows what to do about a player whom the server doesn't know, and tells any other refusal.
void DownloadScene::leaveForTitle()
{
    CommonDialog::createNotice(nullptr, tableText("dialog_back_to_title"), [] {
        OpeningManager::getInstance()->returnToTitle(false);
    })->show();
}

void DownloadScene::doInit()
{
    installation::forgetOlderApplication();
    // The texts must be there before the first show() with a key. If they can't be loaded, the
    // message has to be written out here, since no table could supply it.
    if (!installation::loadPackagedTexts())
        return machine().goErrorState("もじれつてーぶる の しょきか に しっぱいしました: エラーコード 000");

    show("common_loading_opening");
    installation::checkMasterData();
    machine().ExecState();
}

// Its page leads to the title. Where that would lose a run, the player may wait for its end instead.
void DownloadScene::doCheckMaintenance()
{
    const auto onMaintenance = [this] {
        if (coversUnsavedRun)
            offerToWait();
        else
            machine().Exit();
    };
    // The three callbacks are for a game that is open, for maintenance, and for a check that
    // failed. Only the first lets the machine go on.
    checkMaintenanceWithUpdate([] { machine().ExecState(); }, onMaintenance,
        [] { machine().goErrorState(tableText("dialog_back_to_title")); }, true);
}

void DownloadScene::offerToWait()
{
    const auto question = CommonDialog::createYesNo(nullptr, tableText("battle_closed_loses_run"));
    // The machine stands still until one of the two answers is given, so the question can't just
    // be closed. Yes starts the machine again, and No gives the run up for the title.
    question->setCancelable(false);
    question->setYesCallback(question->dismissAfter([] { machine().StartState(); }));
    question->setNoCallback(question->dismissAfter([] { OpeningManager::getInstance()->returnToTitle(false); }));
    question->show();
}

void DownloadScene::doUpdateMasterData()
{
    // Read before show(), which fills shownMessage. A pushed update starts here with nothing shown
    // yet, while a start of the game has been through doInit() and its message.
    const bool isFirstStep = shownMessage.empty();
    show(isFirstStep ? "common_update_master_data" : "common_download_master_data");
    LayoutLoader::getInstance()->resetFontBaseSize();
    // The master data is updated only after the reset has reported back, and not at all if the
    // scene has gone by then.
    autoasset::AutoAsset::getInstance()->reset(whileAlive(this, [this] { runMasterUpdate(); }));
}

void DownloadScene::runMasterUpdate()
{
    auto onDone = whileAlive(this, [this](bool succeeded) {
        // Taking the updater out of the member stops the progress display in update(). The local
        // pointer keeps the object alive, because a failure still asks it how much room was
        // needed.
        const auto updater = std::exchange(masterDataUpdater, nullptr);
        if (succeeded)
            machine().ExecState();
        else
            failWith("dialog_error_masterdata_back_to_title", "dialog_error_masterdata_needs_retry",
                updater->getNeededRoom());
    });
    masterDataUpdater = std::make_shared<StateUpdateMasterData>();
    // The bound call holds its own shared pointer, so the updater lasts as long as the background
    // work, whatever becomes of the scene.
    runInBackground(queue, std::bind_front(&StateUpdateMasterData::update, masterDataUpdater), onDone);
}

void DownloadScene::doRegisterUser()
{
    show("common_register_user");
    // A failed registration isn't repeated here. It goes to the error state, with the code in its
    // text.
    StateRegisterUser::update(whileAlive(this, [](bool succeeded, int code) {
        if (succeeded)
            machine().ExecState();
        else
            machine().goErrorState(tableText("dialog_error_unknown_back_to_title", code));
    }));
}

void DownloadScene::doUpdateUserData()
{
    show("common_update_user_data");
    auto onResult = whileAlive(this, [this](const auto& errors, const auto& prohibitedQuestIds) {
        StateUpdateUserData::reportLogin();
        OpeningManager::setProhibitedQuestIdList(prohibitedQuestIds);
        onUserData(errors);
    });
    // A final refusal leads to the title, as asking again would change nothing. Any other failure
    // is retried after the pause from restartLater().
    const auto onFailure = whileAlive(this, [this](const GameServerRequest& failed) {
        if (failed.isRefusedForGood())
            leaveForTitle();
        else
            restartLater();
    });
    queue.async([onResult, onFailure] { StateUpdateUserData::update(onResult, onFailure); });
}

void DownloadScene::onUserData(const std::vector<GameServerError>& errors)
{
    // The order decides when several errors come together: a client update goes before a master
    // update, and whatever else is left over is retried later. Nothing below this runs unless the
    // answer was free of errors.
    if (StateUpdateUserData::hasCode(errors, GameServerError::CLIENT_UPDATE_REQUIRED))
        return showUpdateRequired([] { machine().StartState(); });
    if (StateUpdateUserData::hasCode(errors, GameServerError::MASTER_UPDATE_REQUIRED))
        return machine().goUpdateMasterDataState();
    if (!errors.empty())
        return restartLater();

    Refetch::noteOverwrite();
    UserData::getInstance()->syncPushTutorailChannel();
    // Without an asset list the master data step is taken again before any files are prepared.
    // With a list, a stored Davozi status leads through the token check first, and an empty one
    // goes straight on.
    if (!installation::hasAssetList())
        machine().goUpdateMasterDataState();
    else if (!UserSettings::getDavoziAuthStatus().empty())
        machine().goCheckDavoziTokenState();
    else
        machine().ExecState();
}

void DownloadScene::doAssetPreparation()
{
    // Success doesn't move the machine on directly. renewTokensBelow() does that, after the tokens
    // have been replaced.
    StateAssetPreparation::update(whileAlive(this, [this](bool succeeded) {
        if (succeeded)
            renewTokensBelow();
        else
            failWith("dialog_error_asset_back_to_title", "dialog_error_asset_needs_retry");
    }));
}

// The scenes below go on with the tokens that they hold.
void DownloadScene::renewTokensBelow()
{
    AssetFileUtils::prepareAssets(
        autoasset::AutoAsset::getInstance()->getFilesInUse(), whileAlive(this, [](const AssetToken&) {
            // The files in use are ready at this point, so the tokens can be renewed. The machine
            // goes on only afterwards, because the next step may uncover the scenes that hold
            // them.
            autoasset::AutoAsset::getInstance()->renewTokens();
            machine().ExecState();
        }));
}

// What has been said over the update must be answered first. It would go with this scene, and whoever waits for the
// answer would wait for ever.
void DownloadScene::finish(const Callback& handOver)
{
    const auto isDialog = [](const Ref<Node>& layer) { return dynamic_cast<AbsDialog*>(layer.get()); };
    // Looks again on the next timer run for as long as a dialog is among the children. The capture
    // copies handOver, which is needed because the reference may be gone by then.
    if (std::ranges::any_of(getChildren(), isDialog))
        return scheduleOnce(FINISH, 0, [=, this] { finish(handOver); });

    beginPlay();
    // A callback given to pushUpdate() takes the place of handOver, so such an update returns to
    // whoever asked for it and doesn't open the home screen or resume a run.
    callIfSet(onFinishCallback ? onFinishCallback : handOver);
}

void DownloadScene::doRunningApp()
{
    finish([this] {
        // A player who is still being taught to ride goes to the tutorial battle and not to the
        // home screen.
        if (isTeaching(TutorialType::BIKE))
            return startBattleTutorial(*this, [] { machine().goErrorState(tableText("dialog_back_to_title")); });

        // Taken once and used twice, so the home screen opens for the same moment for which its
        // files were chosen, even if fetching them takes a while.
        const long now = Time::now();
        openScreen(this, HomeScene::getAllAssetsAtTime(now),
            [now](const AssetToken& token) { HomeScene::openFromTitle(token, now); });
    });
}

void DownloadScene::doResumeBikeScene()
{
    const auto fail = [] { machine().goErrorState(tableText("dialog_back_to_title")); };
    // A run that doesn't fit the deck is deleted before the error is raised, so the next start
    // doesn't come upon it again.
    if (!installation::savedRunFitsDeck()) {
        installation::deleteSavedRun();
        return fail();
    }

    // The answer itself isn't read. That the request succeeded is enough to go on with the saved
    // run.
    const auto resume = [this](GameServerRequest&) { finish(BikeLoadingScene::resumeSavedRun); };
    const auto showFailure = [=, this](GameServerRequest& failed) {
        // The run is deleted only for errors that end it. After another failure it stays stored
        // and can be resumed later.
        if (std::ranges::any_of(failed.getErrors(), installation::endsSavedRun))
            installation::deleteSavedRun();
        // The error state comes last, once the request's own error handling has called back, so
        // the two don't talk over each other.
        failed.handleErrors(whileAlive(this, [fail](bool) { fail(); }), false, false);
    };
    auto time = std::make_shared<GameServerRequest>("time");
    time->setForceBlankSignature();
    HttpClient::getInstance()->send(time, whileAlive(this, resume), whileAlive(this, showFailure));
}

void DownloadScene::doError()
{
    CommonDialog::createNotice(nullptr, machine().getErrorMessage(), whileAlive(this, [this] {
        // Runs when the player has answered the notice. Without resetOnUpdate the whole update
        // begins again from the master data, and the scenes below stay where they are.
        if (resetOnUpdate)
            OpeningManager::getInstance()->returnToTitle(false);
        else
            machine().goUpdateMasterDataState();
    }))->show();
}

}
