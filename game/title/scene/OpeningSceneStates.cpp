/*
 * Ties each title state to what the loading display shows and to the method that carries the state
 * out. enter finds the row of the state, records it as current, refreshes the display and runs the
 * step, which decides what comes next. The bar is computed from the distance between enum values,
 * so the order of TitleState matters here as much as the table does. A new state needs a row, and
 * a value inserted into a run moves the bar of the states behind it.
 */
#include "game/base/StringResource.h"
#include "game/title/look/TitleView.h"
#include "game/title/scene/OpeningScene.h"

namespace korvan {

using enum TitleState;

namespace {

// What a run of states shows of the loading. Its bar advances by one part with each state after the first.
struct LoadingDisplay {
    // Null leaves message and bar as they are, because showLoading returns before it sets them.
    const char* textKey = nullptr;
    // The state at which the bar stands at 0; progress is counted from its enum value.
    TitleState first = NONE;
    int parts = 0; // 0: the bar stays empty
    bool keepsText = false; // lets the dots run on from state to state
    bool hides = false;
};

// All defaults, so showLoading does nothing and whatever the previous state showed stays on the
// screen.
constexpr LoadingDisplay UNCHANGED;
constexpr LoadingDisplay HIDDEN{ .hides = true };
// Progress in fifteenths: a state whose enum value lies 5 after TAP_START_BUTTON shows 5 / 15, a
// third of the bar. A request for an earlier state moves the bar back.
constexpr LoadingDisplay CONNECTING{ "common_loading_connecting", TAP_START_BUTTON, 15, true };
// Without parts, each of these states begins with an empty bar and fresh dots. During
// UPDATE_MASTER_DATA, updateMasterDataProgress then fills the bar from the real counts.
constexpr LoadingDisplay UPDATING{ "common_loading_data_update" };
constexpr LoadingDisplay LINKING{ "common_loading_connecting", SAVE_OPENING_STATE, 6, true };
constexpr LoadingDisplay RESUMING{ "common_loading_loading", RESUME_BIKE_SCENE, 3 };
constexpr LoadingDisplay SETTING_UP{ "common_loading_setting", ASSET_PREPARATION, 2, true };
// Counted from START_TUTORIAL although that state's own row is HIDDEN. RUNNING_APP is the one
// state that uses it, and with a value 1 after START_TUTORIAL it shows 1 / 1, a full bar.
constexpr LoadingDisplay SET_UP{ "common_loading_setting", START_TUTORIAL, 1 };

void showLoading(TitleView& view, const LoadingDisplay& display, TitleState state)
{
    if (display.hides)
        view.disableLoading();
    if (!display.textKey)
        return;

    // Relies on the state not lying before the display's first one, as the result would be
    // negative. RESUMING at RESUME_BIKE_SCENE gives 0 parts done; a state one value later gives 1
    // of 3.
    const int partsDone = static_cast<int>(state) - static_cast<int>(display.first);
    // The casts keep the fraction: in integers, 1 / 3 would be 0 and the bar would stay empty
    // until the end. The test for parts also prevents a division by zero.
    const float progress = display.parts > 0 ? static_cast<float>(partsDone) / static_cast<float>(display.parts) : 0;
    // The first state of a run has 0 parts done and so begins its text afresh even when keepsText
    // is set; only the later ones let it run on.
    view.setLoadingMessage(tableText(display.textKey), progress, display.keepsText && partsDone > 0);
}

}

void OpeningScene::enter(TitleState state)
{
    struct Row {
        TitleState state;
        // Refers to one of the constants above, which have static storage, so the constexpr table
        // can hold the reference.
        const LoadingDisplay& display;
        void (OpeningScene::*step)();
    };
    // Rows are found by their state and not by position, so their order here is free. What counts
    // is that each state has exactly one row.
    static constexpr Row STATES[] = {
        { NONE, UNCHANGED, &OpeningScene::doWait },
        { DEBUG, UNCHANGED, &OpeningScene::doWait },
        { IDLE, UNCHANGED, &OpeningScene::doWait },
        { BACK_TO_TITLE, UNCHANGED, &OpeningScene::doBackToTitle },
        { INIT, HIDDEN, &OpeningScene::doInit },
        { SETUP_LAYOUT, HIDDEN, &OpeningScene::doSetupLayout },
        { SHOW_START_BUTTON, HIDDEN, &OpeningScene::doShowStartButton },
        { TAP_START_BUTTON, CONNECTING, &OpeningScene::doTapStartButton },
        { AUTHORIZE_USER, CONNECTING, &OpeningScene::doAuthorizeUser },
        { AUTHORIZE_SUCCESS, CONNECTING, &OpeningScene::doAuthorizeSuccess },
        { AUTHORIZE_FAILURE, CONNECTING, &OpeningScene::doAuthorizeFailure },
        { CHINESE_USER_LOGIN, CONNECTING, &OpeningScene::doUserLogin },
        { CHINESE_USER_LOGIN_SUCCESS, HIDDEN, &OpeningScene::doUserLoginSuccess },
        { CHINESE_USER_LOGIN_FAILURE, HIDDEN, &OpeningScene::doUserLoginFailure },
        { CHECK_MAINTENANCE, CONNECTING, &OpeningScene::doCheckMaintenance },
        { CAN_PLAY, CONNECTING, &OpeningScene::doCanPlay },
        { IN_MAINTENANCE, CONNECTING, &OpeningScene::doInMaintenance },
        { COMMUNICATION_FAILURE, CONNECTING, &OpeningScene::doCommunicationFailure },
        { REGISTER_USER, CONNECTING, &OpeningScene::DoRegisterUserAndroid },
        { REGISTER_USER_SUCCESS, CONNECTING, &OpeningScene::doRegisterUserSuccess },
        { REGISTER_USER_FAILURE, CONNECTING, &OpeningScene::doRegisterUserFailure },
        { UPDATE_USER_DATA, CONNECTING, &OpeningScene::doUpdateUserData },
        { DELETE_ASSET, UPDATING, &OpeningScene::doDeleteAsset },
        { AUTO_ASSET_RESET, UPDATING, &OpeningScene::doAutoAssetReset },
        { UPDATE_MASTER_DATA, UPDATING, &OpeningScene::doUpdateMasterData },
        { SAVE_OPENING_STATE, LINKING, &OpeningScene::doSaveOpeningState },
        { CONFIRM_DAVOZI_CONNECT, LINKING, &OpeningScene::doConfirmDavoziConnect },
        { REQUEST_DAVOZI_OTP, LINKING, &OpeningScene::doRequestDavoziOtp },
        { CHECK_DAVOZI_TOKEN, LINKING, &OpeningScene::doCheckDavoziToken },
        { REQUEST_DAVOZI_CONNECTION, LINKING, &OpeningScene::doRequestDavoziConnection },
        { SHOW_DAVOZI_CONNECTED, LINKING, &OpeningScene::doShowDavoziConnected },
        { RESUME_BIKE_SCENE, RESUMING, &OpeningScene::doResumeBikeScene },
        { UPDATE_LAST_SIGNATURE_SUCCESS, RESUMING, &OpeningScene::doUpdateLastSignatureSuccess },
        { UPDATE_LAST_SIGNATURE_FAILURE, RESUMING, &OpeningScene::doUpdateLastSignatureFailure },
        { PREPARE_OPENING_BATTLE, UNCHANGED, &OpeningScene::doPrepareOpeningBattle },
        { PREPARE_OPENING_BATTLE_ASSETS, UNCHANGED, &OpeningScene::doPrepareOpeningBattleAssets },
        { READY_FOR_OPENING, HIDDEN, &OpeningScene::doReadyForOpening },
        { OPENING_BATTLE, HIDDEN, &OpeningScene::doOpeningBattle },
        { USER_MIGRATION, HIDDEN, &OpeningScene::doUserMigration },
        { MIGRATION_YES, HIDDEN, &OpeningScene::doMigrationYes },
        { MIGRATION_SUCCESS, HIDDEN, &OpeningScene::doMigrationSuccess },
        { MIGRATION_FAILURE, HIDDEN, &OpeningScene::doMigrationFailure },
        { MIGRATION_VERIFY, HIDDEN, &OpeningScene::doMigrationVerify },
        { MIGRATION_VERIFY_SUCCESS, HIDDEN, &OpeningScene::doMigrationVerifySuccess },
        { GOOGLE_PLAY, HIDDEN, &OpeningScene::doGooglePlay },
        { SHOW_QA, HIDDEN, &OpeningScene::doShowQa },
        { ERROR, HIDDEN, &OpeningScene::doError },
        { PLAY_LOST_DESCRIPTION, UNCHANGED, &OpeningScene::doPlayLostDescription },
        { ASSET_PREPARATION, SETTING_UP, &OpeningScene::doAssetPreparation },
        { BEFORE_RUNNING_APP, SETTING_UP, &OpeningScene::doBeforeRunningApp },
        { CHECK_TUTORIAL, UNCHANGED, &OpeningScene::doCheckTutorial },
        { START_TUTORIAL, HIDDEN, &OpeningScene::doStartTutorial },
        { RUNNING_APP, SET_UP, &OpeningScene::doRunningApp },
    };
    // Compares the counts only. Together with the rule of one row for each state it guarantees
    // that the lookup below finds something, as the result is dereferenced without a test.
    static_assert(std::size(STATES) == static_cast<size_t>(TITLE_STATE_NUM));

    const Row& row = *std::ranges::find(STATES, state, &Row::state);
    // Set before the step runs, because steps and their callbacks compare against it, as the
    // dismissal callback in doMigrationVerify does.
    currentState = state;
    // INIT and SETUP_LAYOUT first run before there is a view. The display is refreshed before the
    // step so that the step has the last word: showAgreeDialog, for one, turns off the loading
    // that CAN_PLAY has just shown.
    if (view)
        showLoading(*view, row.display, state);
    (this->*row.step)();
}

}
