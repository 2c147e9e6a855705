/*
 * Runs the title as a state machine. Once a frame, update compares the requested state with the
 * current one and, if they differ, enter looks up the row of the new state, adjusts the loading
 * display and runs its step. Steps return at once and request the next state directly or from a
 * callback; many are passed on to helper objects such as updates, login, migration and handOver,
 * which share the TitleMachine. Failures meet in ERROR, whose dialog leads to a retry or back to
 * the title. The rest covers the stretch up to the start prompt, the player's input there, the
 * agreement and the link with the partner.
 */
#include "game/title/scene/OpeningScene.h"

#include "game/app/links/PartnerLink.h"
#include "game/assets/AssetFileUtils.h"
#include "game/assets/AutoAsset.h"
#include "game/base/StringResource.h"
#include "game/base/translated.h"
#include "game/battle/rules/BattleResultManager.h"
#include "game/flow/SceneManager.h"
#include "game/master/MasterData.h"
#include "game/master/story/ScenarioMaster.h"
#include "game/net/identity/RegisterUser.h"
#include "game/platform/host/SystemControl.h"
#include "game/platform/sdk/SdkJniHelper.h"
#include "game/platform/sdk/TDAdTracking.h"
#include "game/platform/sound/MenuSound.h"
#include "game/screens/decks/DeckManager.h"
#include "game/screens/garage/BikeGarageManager.h"
#include "game/screens/other/AgreeDialog.h"
#include "game/title/OpeningManager.h"
#include "game/title/look/TitleView.h"
#include "game/title/steps/AppState.h"
#include "game/title/steps/Installation.h"
#include "game/title/steps/StateUpdateUserData.h"
#include "game/title/steps/catchUpWithPlayer.h"
#include "game/title/steps/runInBackground.h"
#include "game/ui/dialogs/CommonDialog.h"
#include "game/userdata/UserData.h"
#include "game/userdata/appdata/AppData.h"
#include "game/userdata/appdata/AppDataVersion.h"
#include "game/userdata/settings/UserSettings.h"

namespace korvan {

using namespace engine;
using enum TitleState;

namespace {

// The error dialog of this number gives up, and a fresh title counts from the start.
constexpr int MAX_ERROR_COUNT = 5;
constexpr int CHANNEL_THAT_LOGS_IN_BY_ITSELF = 16;
constexpr float SECRET_OPENING_DELAY = 100;
constexpr char SECRET_OPENING_TIMER[] = "startSecretOpening";

// What a run of states shows of the loading. Its bar advances by one part with each state after the first.
struct LoadingDisplay {
    // Null leaves the text and the bar as they are.
    const char* textKey = nullptr;
    // The bar is worked out from the distance between two enum values. The states of a run
    // therefore have to stay in the order of loading within TitleState, and a state added among
    // them calls for a new number of parts.
    TitleState first = NONE;
    int parts = 0; // 0: the bar stays empty
    bool keepsText = false; // lets the dots run on from state to state
    bool hides = false;
};

// With no text and hides unset, showLoading does nothing, so whatever the state before has shown
// stays on screen.
constexpr LoadingDisplay UNCHANGED;
constexpr LoadingDisplay HIDDEN{ .hides = true };
// A state three values after TAP_START_BUTTON, for example, fills 3/15 = 0.2 of the bar.
constexpr LoadingDisplay CONNECTING{ "common_loading_connecting", TAP_START_BUTTON, 15, true };
// Has no parts, so the bar starts empty. During UPDATE_MASTER_DATA it is filled by
// updateMasterDataProgress instead.
constexpr LoadingDisplay UPDATING{ "common_loading_data_update" };
constexpr LoadingDisplay LINKING{ "common_loading_connecting", SAVE_OPENING_STATE, 6, true };
constexpr LoadingDisplay RESUMING{ "common_loading_loading", RESUME_BIKE_SCENE, 3 };
constexpr LoadingDisplay SETTING_UP{ "common_loading_setting", ASSET_PREPARATION, 2, true };
constexpr LoadingDisplay FIRST_RIDE{ "common_loading_setting", CHECK_TUTORIAL, 1, true };
constexpr LoadingDisplay SET_UP{ "common_loading_setting", START_TUTORIAL, 1 };

void showLoading(TitleView& view, const LoadingDisplay& display, TitleState state)
{
    if (display.hides)
        view.disableLoading();
    if (!display.textKey)
        return;

    const int partsDone = static_cast<int>(state) - static_cast<int>(display.first);
    const float progress = display.parts > 0 ? static_cast<float>(partsDone) / static_cast<float>(display.parts) : 0;
    // The first state of a run has 0 parts done and sets its text anew, as there is nothing of its
    // own to keep yet. Later states keep it if the display says so.
    view.setLoadingMessage(tableText(display.textKey), progress, display.keepsText && partsDone > 0);
}

// Runs on the background queue, so nothing in here may touch the scene or its view.
void loadStores()
{
    AppData::getInstance()->init();
    MasterData::getInstance()->initAll(MasterData::ROW_CACHE_SIZE);
    UserData::getInstance()->init();
}

// Chooses which title is shown: the one for an updated application comes before the stored choice,
// and the state of the opening decides only when nothing is stored. The result also settles the
// start sound, whether the notice is played and whether the secret opening may start by itself.
std::string chooseTitle()
{
    if (UserSettings::getIsAppUpdated() && !UserSettings::getIsFirstInstall())
        return ScenarioMaster::RUZOR_UZ_EDOZO;
    if (std::string chosen = UserSettings::getCurrentShownTitle(); !chosen.empty())
        return chosen;
    return OpeningManager::getInstance()->isEnd() ? ScenarioMaster::VELMORIA_PLEX_2 : ScenarioMaster::VELMORIA_PLEX;
}

// A saved run rules it out, because such a start goes to RESUME_BIKE_SCENE and not to RUNNING_APP,
// where the secret opening begins. Without the agreement the start would stop at a question that
// nobody is there to answer.
bool isSecretOpeningDue()
{
    return UserSettings::isStartSecretOpening() && AgreeDialog::hasAgreed() && !installation::hasSavedRun();
}

}

// Makes the given state the current one and runs its step. It is called from update, so a step
// that requests another state has returned before that state is entered.
void OpeningScene::enter(TitleState state)
{
    struct Row {
        TitleState state;
        // Refers to one of the constants above, which live as long as the program, so the table
        // can be built at compile time.
        const LoadingDisplay& display;
        // The lambdas in the table capture nothing, which lets them turn into plain function
        // pointers. They reach the helpers through the scene that is passed in.
        void (*step)(OpeningScene&);
    };
    using Scene = OpeningScene;
    // clang-format off
    static constexpr Row STATES[] = {
        { NONE, UNCHANGED, [](Scene& scene) { scene.doWait(); } },
        { DEBUG, UNCHANGED, [](Scene& scene) { scene.doWait(); } },
        { IDLE, UNCHANGED, [](Scene& scene) { scene.doWait(); } },
        { BACK_TO_TITLE, UNCHANGED, [](Scene& scene) { scene.title.doBackToTitle(); } },
        { INIT, HIDDEN, [](Scene& scene) { scene.doInit(); } },
        { SETUP_LAYOUT, HIDDEN, [](Scene& scene) { scene.doSetupLayout(); } },
        { SHOW_START_BUTTON, HIDDEN, [](Scene& scene) { scene.doShowStartButton(); } },
        { TAP_START_BUTTON, CONNECTING, [](Scene& scene) { scene.doTapStartButton(); } },
        { AUTHORIZE_USER, CONNECTING, [](Scene& scene) { scene.migration.doAuthorizeUser(); } },
        { AUTHORIZE_SUCCESS, CONNECTING, [](Scene& scene) { scene.doAuthorizeSuccess(); } },
        { AUTHORIZE_FAILURE, CONNECTING, [](Scene& scene) { scene.migration.doAuthorizeFailure(); } },
        { CHINESE_USER_LOGIN, CONNECTING, [](Scene& scene) { scene.request(CHINESE_USER_LOGIN_SUCCESS); } },
        { CHINESE_USER_LOGIN_SUCCESS, HIDDEN, [](Scene& scene) { scene.request(UPDATE_USER_DATA); } },
        { CHINESE_USER_LOGIN_FAILURE, HIDDEN, [](Scene& scene) { scene.title.failAndOfferRetry(CHINESE_USER_LOGIN); } },
        { CHECK_MAINTENANCE, CONNECTING, [](Scene& scene) { scene.updates.doCheckMaintenance(); } },
        { CAN_PLAY, CONNECTING, [](Scene& scene) { scene.updates.doCanPlay(); } },
        { IN_MAINTENANCE, CONNECTING, [](Scene& scene) { scene.updates.doInMaintenance(); } },
        { COMMUNICATION_FAILURE, CONNECTING, [](Scene& scene) { scene.title.failAndOfferRetry(CHECK_MAINTENANCE); } },
        { REGISTER_USER, CONNECTING, [](Scene& scene) { scene.login.DoRegisterUserAndroid(); } },
        { REGISTER_USER_SUCCESS, CONNECTING, [](Scene& scene) { scene.request(CHINESE_USER_LOGIN); } },
        { REGISTER_USER_FAILURE, CONNECTING, [](Scene& scene) { scene.title.failAndOfferRetry(REGISTER_USER); } },
        { UPDATE_USER_DATA, CONNECTING, [](Scene& scene) { scene.updates.doUpdateUserData(); } },
        { DELETE_ASSET, UPDATING, [](Scene& scene) { scene.updates.doDeleteAsset(); } },
        { AUTO_ASSET_RESET, UPDATING, [](Scene& scene) { scene.updates.doAutoAssetReset(); } },
        { UPDATE_MASTER_DATA, UPDATING, [](Scene& scene) { scene.updates.doUpdateMasterData(); } },
        { SAVE_OPENING_STATE, LINKING, [](Scene& scene) { scene.updates.doSaveOpeningState(); } },
        { CONFIRM_DAVOZI_CONNECT, LINKING, [](Scene& scene) { scene.request(ASSET_PREPARATION); } },
        { REQUEST_DAVOZI_OTP, LINKING, [](Scene& scene) { scene.doRequestDavoziOtp(); } },
        { CHECK_DAVOZI_TOKEN, LINKING, [](Scene& scene) { scene.doCheckDavoziToken(); } },
        { REQUEST_DAVOZI_CONNECTION, LINKING, [](Scene& scene) { scene.doRequestDavoziConnection(); } },
        { SHOW_DAVOZI_CONNECTED, LINKING, [](Scene& scene) { scene.doShowDavoziConnected(); } },
        { RESUME_BIKE_SCENE, RESUMING, [](Scene& scene) { scene.handOver.doResumeBikeScene(); } },
        { UPDATE_LAST_SIGNATURE_SUCCESS, RESUMING, [](Scene& scene) { scene.handOver.doUpdateLastSignatureSuccess(); } },
        { UPDATE_LAST_SIGNATURE_FAILURE, RESUMING, [](Scene& scene) { scene.handOver.doUpdateLastSignatureFailure(); } },
        { PREPARE_OPENING_BATTLE, UNCHANGED, [](Scene& scene) { scene.openingBattle.doPrepareOpeningBattle(); } },
        { PREPARE_OPENING_BATTLE_ASSETS, UNCHANGED, [](Scene& scene) { scene.openingBattle.doPrepareOpeningBattleAssets(); } },
        { READY_FOR_OPENING, HIDDEN, [](Scene& scene) { scene.openingBattle.doReadyForOpening(); } },
        { OPENING_BATTLE, HIDDEN, [](Scene& scene) { scene.openingBattle.doOpeningBattle(); } },
        { USER_MIGRATION, HIDDEN, [](Scene& scene) { scene.migration.doUserMigration(); } },
        { MIGRATION_YES, HIDDEN, [](Scene& scene) { scene.migration.doMigrationYes(); } },
        { MIGRATION_SUCCESS, HIDDEN, [](Scene& scene) { scene.migration.doMigrationSuccess(); } },
        { MIGRATION_FAILURE, HIDDEN, [](Scene& scene) { scene.migration.doMigrationFailure(); } },
        { MIGRATION_VERIFY, HIDDEN, [](Scene& scene) { scene.migration.doMigrationVerify(); } },
        { MIGRATION_VERIFY_SUCCESS, HIDDEN, [](Scene& scene) { scene.migration.doMigrationVerifySuccess(); } },
        { GOOGLE_PLAY, HIDDEN, [](Scene&) { MenuSound::play(MenuSound::DECIDE01); } },
        { SHOW_QA, HIDDEN, [](Scene& scene) { scene.migration.doShowQa(); } },
        { ERROR, HIDDEN, [](Scene& scene) { scene.doError(); } },
        { PLAY_LOST_DESCRIPTION, UNCHANGED, [](Scene& scene) { scene.doPlayLostDescription(); } },
        { ASSET_PREPARATION, SETTING_UP, [](Scene& scene) { scene.updates.doAssetPreparation(); } },
        { BEFORE_RUNNING_APP, SETTING_UP, [](Scene& scene) { scene.handOver.doBeforeRunningApp(); } },
        { CHECK_TUTORIAL, UNCHANGED, [](Scene& scene) { scene.handOver.doCheckTutorial(); } },
        { START_TUTORIAL, FIRST_RIDE, [](Scene& scene) { scene.handOver.doStartTutorial(); } },
        { RUNNING_APP, SET_UP, [](Scene& scene) { scene.handOver.doRunningApp(); } },
    };
    // clang-format on
    static_assert(std::size(STATES) == static_cast<size_t>(TITLE_STATE_NUM));

    // The result is used without a check, which relies on a row for each state. The assertion
    // compares only the counts, so a new state needs exactly one row of its own.
    const Row& row = *std::ranges::find(STATES, state, &Row::state);
    // Recorded before the step runs, so that what the step requests is compared with the new state
    // in the next update.
    title.currentState = state;
    // There is no view until buildView has run, and INIT and SETUP_LAYOUT are entered before that.
    if (title.view)
        showLoading(*title.view, row.display, state);
    row.step(*this);
}

bool OpeningScene::init(bool followsOpening)
{
    if (!SceneBase::init())
        return false;

    title.isReturnFromOpening = followsOpening;
    setSkipReboot(true);
    // These objects are shared and outlive the scenes, so what an earlier stretch of play has left
    // in them is cleared here. The empty callback takes the place of one that may still be set.
    SdkJniHelper::getInstance()->setGoToTitleCallBack({});
    SceneManager::getInstance()->reset();
    SceneManager::getInstance()->resetRentalUnitMap();
    BattleResultManager::getInstance()->reset(true);
    DeckManager::getInstance()->reset();
    BikeGarageManager::getInstance()->reset();
    scheduleUpdate();

    // A failure puts the application into its error state, but the scene still counts as created.
    if (!installation::loadPackagedTexts())
        AppState::getInstance()->goErrorState("文字列テーブルの初期化に失敗しました。");
    return true;
}

OpeningScene::~OpeningScene()
{
    // Done in the destructor, so it holds whichever way the title is left.
    SystemControl::getInstance()->setPowerSavingMode(true);
}

void OpeningScene::onEnter()
{
    SceneBase::onEnter();
    // The scene can be entered more than once. INIT is requested only if nothing has run and
    // nothing else has been asked for.
    if (title.currentState == NONE && title.nextState == NONE)
        request(INIT);
}

void OpeningScene::update(float seconds)
{
    if (title.currentState == UPDATE_MASTER_DATA)
        updates.updateMasterDataProgress();
    // While the opening runs, its manager names the next state. An empty answer keeps the state
    // already requested, so a request made elsewhere isn't lost.
    if (title.currentState == OPENING_BATTLE)
        request(OpeningManager::getInstance()->update(seconds).value_or(title.nextState));
    // At most one state is entered per frame. CHINESE_USER_LOGIN, for instance, needs two more
    // frames to get to UPDATE_USER_DATA through its success state.
    if (title.nextState != title.currentState)
        enter(title.nextState);
}

void OpeningScene::doError()
{
    title.isStartTapped = false;
    // Message and retry state are taken out and reset, so that a later error without its own can't
    // show or repeat those of this one.
    std::string message = std::exchange(title.errorMessage, "");
    TitleState retry = std::exchange(title.retryState, BACK_TO_TITLE);
    // The first four errors keep their own text and retry. The fifth, or any error without a
    // message, shows the general text and leads back to the title.
    if (++errorCount >= MAX_ERROR_COUNT || message.empty()) {
        message = tableText("dialog_back_to_title");
        retry = BACK_TO_TITLE;
    }
    auto dialog = CommonDialog::createNotice(nullptr, message, title.requesting(retry));
    dialog->setBackgroundOpacity(0);
    dialog->show();
}

// Up to the start prompt

void OpeningScene::doInit()
{
    // The stores are loaded in the background, and all that depends on them waits for the
    // callback. SETUP_LAYOUT is requested last, when the OpeningManager is initialized.
    runInBackground(title.queue, loadStores, whileAlive(this, [this] {
        if (!AppDataVersion::getAutoAssetDataVersion().empty())
            autoasset::AutoAsset::getInstance()->setUrlPrefix(AssetFileUtils::getBaseAssetUrl());
        // Comes after the load, so the replaced tables are let go only when the new ones are in
        // place.
        MasterData::releaseReplacedTables();
        OpeningManager::getInstance()->initialize();
        // Lets the question button work again after a retry from INIT, since onQuestionPressed
        // leaves this set.
        isMovingScene = false;
        request(SETUP_LAYOUT);
    }));
}

void OpeningScene::doSetupLayout()
{
    // A registered player whose rows have to be loaded again gets them before the title is built.
    // reloadUserData then enters this state a second time, and this condition no longer holds.
    if (!UserData::getInstance()->getID().empty() && OpeningManager::getInstance()->isUserDataReloadRequired)
        return reloadUserData();

    catchUpWithPlayer();
    currentShownTitle = chooseTitle();
    // The loader is kept in a member while it works, and the view is built only when its pictures
    // are there.
    pictureLoader = AsyncResourceLoader::create();
    pictureLoader->initWithFiles(
        nullptr, [this] { buildView(); }, TitleView::getPictures(currentShownTitle, title.isReturnFromOpening));
}

void OpeningScene::buildView()
{
    const std::string userId = UserData::getInstance()->getID();
    TitleView::Settings settings{ currentShownTitle, userId, title.isReturnFromOpening, [this] { onStartTouch(); } };
    // If the SDK brings its own login system, the callback stays unset.
    if (!TDAdTracking::getInstance()->HasLoginSystem())
        settings.onQuestionPressed = [this] { onQuestionPressed(); };

    // A retry from INIT comes here a second time.
    if (title.view)
        title.view->removeFromParent();
    title.view = add(TitleView::create(std::move(settings)));
    // doTapStartButton switches the key off, so it has to be switched on each time the start
    // prompt comes back.
    setAndroidBackKeyEnabled(true);
    request(SHOW_START_BUTTON);
}

void OpeningScene::reloadUserData()
{
    auto onResult = whileAlive(this, [this](const auto&, const std::vector<std::string>& prohibitedQuestIds) {
        OpeningManager::setProhibitedQuestIdList(prohibitedQuestIds);
        // Has to be cleared before the state is entered again, or doSetupLayout would load the
        // rows over and over.
        OpeningManager::getInstance()->isUserDataReloadRequired = false;
        login.forget();
        title.enterAgain();
    });
    // With a dialog in between, a missing network can't spin the title round and round.
    const auto onFailure = whileAlive(this, [this](const auto&) { title.failAndOfferRetry(SETUP_LAYOUT); });
    title.queue.async([onResult, onFailure] { StateUpdateUserData::update(onResult, onFailure); });
}

void OpeningScene::doShowStartButton()
{
    title.view->showStartButton();
    // On this channel the login begins as soon as the button is shown, without waiting for a tap.
    if (RegisterUser::getInstance()->getTDChannelIdNumber() == CHANNEL_THAT_LOGS_IN_BY_ITSELF) {
        SdkJniHelper::getInstance()->getLoginState();
        login.loginAndroid();
    }
    // The timer is set only for this one title, and not when the player has just come back from
    // the opening.
    if (currentShownTitle == ScenarioMaster::VELMORIA_PLEX_2 && !title.isReturnFromOpening && isSecretOpeningDue())
        schedule(SECRET_OPENING_TIMER, SECRET_OPENING_DELAY, [this] { startSecretOpening(); });
}

// A title that is left alone starts by itself.
void OpeningScene::startSecretOpening()
{
    // A dialog or a start already under way holds the opening back. The timer is stopped only
    // further down, so a call that returns here leaves it in place.
    if (!title.isWaitingForPlayer() || title.isSecretOpeningRequested || isShowingDialog())
        return;

    unschedule(SECRET_OPENING_TIMER);
    title.isSecretOpeningRequested = true;
    // Enters the same state as a tap, but without login.start. The flag set above makes
    // doRunningApp start the secret opening instead of the home.
    request(TAP_START_BUTTON);
}

// What the player does there

void OpeningScene::onStartTouch()
{
    if (!title.isWaitingForPlayer())
        return;

    // A tap decides the flag anew: on an ordinary title it leads to the home, and after an opening
    // to the secret one.
    title.isSecretOpeningRequested = title.isReturnFromOpening;
    login.start();
}

void OpeningScene::onQuestionPressed()
{
    // The exchange is reached only while the title waits, and it lets just the first press
    // through. A second one before the page has opened finds true and does nothing.
    if (title.isWaitingForPlayer() && !std::exchange(isMovingScene, true))
        request(SHOW_QA);
}

void OpeningScene::onAndroidBackKeyPressed()
{
    // An open dialog gets the key first. Otherwise the key counts only while the title waits for
    // the player, and not while the secret novel is being told.
    if (isShowingDialog())
        return SceneBase::onAndroidBackKeyPressed();

    const auto opening = OpeningManager::getInstance()->getCurrentState();
    const bool isTellingSecret =
        opening == OpeningManager::SECRET_NOVEL || opening == OpeningManager::SECRET_NOVEL_LAST;
    if (!title.isWaitingForPlayer() || isTellingSecret)
        return;

    // Where the SDK has its own way to quit, it is used in place of our question.
    if (TDAdTracking::getInstance()->UseSDKQuitGame())
        SdkJniHelper::getInstance()->exitSDK();
    else
        askToQuit();
}

void OpeningScene::askToQuit()
{
    auto dialog = CommonDialog::createYesNo(nullptr, translated("是否退出本游戏？"));
    dialog->setYesCallback([] { Director::getInstance().end(); });
    dialog->setDismissedCallback(whileAlive(this, [this] {
        // Checked again, because the title may have moved on while the question was open.
        if (title.isWaitingForPlayer())
            request(IDLE);
    }));
    dialog->show();
}

// Behind the login

void OpeningScene::doTapStartButton()
{
    title.isStartTapped = true;
    // These titles have a start sound of their own, but after an opening the ordinary one is
    // played for them too.
    const bool hasOwnSound = currentShownTitle == ScenarioMaster::VELMORIA_PLEX_2
        || currentShownTitle == ScenarioMaster::ZAVAVEVIRODO_RAROR
        || currentShownTitle == ScenarioMaster::RUZOR_UZ_EDOZO;
    MenuSound::play(hasOwnSound && !title.isReturnFromOpening ? MenuSound::TAP_TO_START : MenuSound::DECIDE02);
    title.view->hideStartButton();
    setAndroidBackKeyEnabled(false);
    // Goes on in the background and leads to AUTHORIZE_USER, or to an error if the stored master
    // data is damaged.
    updates.checkDevice();
}

// Nobody plays without having agreed. The question comes before the notice, so that nothing behind it waits for it.
void OpeningScene::doAuthorizeSuccess()
{
    // Agreeing enters this state once more, and then the check passes.
    if (!AgreeDialog::hasAgreed())
        return showAgreeDialog(title.requesting(AUTHORIZE_SUCCESS));

    // The notice belongs to this one title and is played until CHECK_TUTORIAL has marked it as
    // seen.
    const bool isLossNews = currentShownTitle == ScenarioMaster::VELMORIA_PLEX && !UserSettings::sawLost();
    request(isLossNews ? PLAY_LOST_DESCRIPTION : CHECK_MAINTENANCE);
}

// The back key refuses.
void OpeningScene::showAgreeDialog(Callback onAgreed)
{
    title.view->disableLoading();
    // The tap has switched the key off, but it is needed here for refusing. The callback switches
    // it off again whatever the answer is.
    setAndroidBackKeyEnabled(true);
    AgreeDialog::ask(whileAlive(this, [this, onAgreed](bool hasAgreed) {
        setAndroidBackKeyEnabled(false);
        if (hasAgreed)
            onAgreed();
        else
            request(BACK_TO_TITLE);
    }));
    // Leaving AUTHORIZE_SUCCESS is what makes the later request count: update enters a state only
    // if it differs from the current one, so without IDLE in between the agreement would have no
    // effect.
    request(IDLE);
}

// The start-up goes on behind the notice.
void OpeningScene::doPlayLostDescription()
{
    // Only starts the notice. doAssetPreparation later waits for its end, so the notice is not cut
    // short by the rest of the start-up.
    title.view->doPlayLostDescription();
    request(CHECK_MAINTENANCE);
}

void OpeningScene::doRequestDavoziOtp()
{
    // If the partner's application can't be opened, the player is told so, and the start continues
    // with the assets. No failure of the link keeps anybody from playing.
    partnerLink::openAppWithPassword(whileAlive(this, [this](bool isOpened) {
        if (isOpened)
            request(CHECK_DAVOZI_TOKEN);
        else
            title.fail(tableText("dialog_error_request_davozi_otp"), ASSET_PREPARATION);
    }));
}

// The home has sent the player here to complete the link, and would do so at each return to the game until it is tried.
void OpeningScene::doCheckDavoziToken()
{
    // Only the status "success" is worth a connection. Any other one goes on to the assets without
    // a message.
    request(UserSettings::getDavoziAuthStatus() == "success" ? REQUEST_DAVOZI_CONNECTION : ASSET_PREPARATION);
}

void OpeningScene::doRequestDavoziConnection()
{
    // A failed connection is passed over in silence, and only a successful one is announced.
    partnerLink::connect(whileAlive(
        this, [this](bool isConnected) { request(isConnected ? SHOW_DAVOZI_CONNECTED : ASSET_PREPARATION); }));
}

void OpeningScene::doShowDavoziConnected()
{
    // The next state is requested when the notice is closed, so the start-up waits for the player
    // here.
    CommonDialog::createNotice(
        nullptr, tableText("dialog_success_davozi_connection"), title.requesting(ASSET_PREPARATION))
        ->show();
}

}
