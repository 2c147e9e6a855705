#pragma once

#include "engine/dispatch/Queue.h"
#include "game/app/SceneBase.h"
#include "game/app/loading/AsyncResourceLoader.h"
#include "game/net/GameServerError.h"
#include "game/screens/other/MigrationVerifyDialog.h"
#include "game/title/scene/TitleState.h"

struct LoginResult;

namespace korvan {

class GameServerRequest;
class StateUpdateMasterData;
class TitleView;

// The title, and the start-up behind it: from the tap through login and data updates to the home scene.
//
// It is a machine that takes one step a frame. A step ends by requesting the next state, at once or from a callback,
// and only the frame enters it. All of that happens on the engine thread; what blocks runs on the scene's queue and
// never sees the scene. OpeningSceneStates.cpp has the table of states, and each topic has a file of its own.
class OpeningScene : public SceneBase {
public:
    using TitleState = korvan::TitleState;

    // A title is never resumed: OpeningManager::returnToTitle builds a new one.
    static engine::Ref<OpeningScene> create(bool isReturnFromOpening)
    {
        return engine::create<OpeningScene>(isReturnFromOpening);
    }
    bool init(bool isReturnFromOpening);

    TitleState getCurrentState() const { return currentState; }
    TitleState getNextState() const { return nextState; }

    // The next frame enters it. Requesting the current state does nothing.
    void request(TitleState state) { nextState = state; }

    // Null until the layout is set up.
    TitleView* getView() const { return view; }
    const std::string& getCurrentShownTitle() const { return currentShownTitle; }

    bool getIsMovingScene() const { return isMovingScene; }
    void setIsMovingScene(bool isMoving) { isMovingScene = isMoving; }

    // Both give way to the battle that the opening has prepared: after its story, and at once.
    void startNovel();
    void bikeLoading();

    // The code of the last failed call to the payment service, which AUTHORIZE_FAILURE explains.
    void setLastErrorCode(int code) { lastErrorCode = code; }

    void onEnter() override;
    void update(float seconds) override;
    void onAndroidBackKeyPressed() override;
    bool checksMaintenanceOnReturn() const override { return false; }

protected:
    ~OpeningScene() override;

private:
    enum class PlatformLogin { NONE, ASKING_SDK, ASKING_SERVER, DONE };

    // The machine (OpeningScene.cpp)
    void enter(TitleState state);
    void enterAgain();
    Callback requesting(TitleState state);
    void fail(const std::string& message, TitleState retry);
    void failAndOfferRetry(TitleState retry);
    bool isWaitingForPlayer() const;
    void askToQuit();
    void doWait();
    void doBackToTitle();
    void doError();

    // From another device (OpeningSceneMigration.cpp)
    void doShowQa();
    void doUserMigration();
    void doMigrationYes();
    void doMigrationSuccess();
    void doMigrationFailure();
    void doMigrationVerify();
    void takeOverPlayer();
    void doMigrationVerifySuccess();

    // Up to the start prompt (OpeningSceneSetup.cpp)
    void doInit();
    void doSetupLayout();
    void buildView();
    void reloadUserData();
    void doShowStartButton();
    void startSecretOpening();
    void onQuestionPressed();
    void doGooglePlay();

    // Who is playing (OpeningSceneLogin.cpp)
    void onStartTouch();
    void loginAndroid();
    void onAccountChosen(const LoginResult& login);
    void gameserverLoginAndroid();
    void onAccountRefused(GameServerRequest& refused);
    void loginZELMAR();
    void gameserverLoginZELMAR();
    void onPublisherLoginRefused(GameServerRequest& refused);
    void finishPlatformLogin();
    void doTapStartButton();
    void checkStoredMasterData();
    void doAuthorizeUser();
    void doAuthorizeSuccess();
    void doAuthorizeFailure();
    void doPlayLostDescription();
    void DoRegisterUserAndroid();
    void doRegisterUserSuccess() { request(TitleState::CHINESE_USER_LOGIN); }
    void doRegisterUserFailure() { failAndOfferRetry(TitleState::REGISTER_USER); }
    void doUserLogin() { request(TitleState::CHINESE_USER_LOGIN_SUCCESS); }
    void doUserLoginSuccess() { request(TitleState::UPDATE_USER_DATA); }
    void doUserLoginFailure() { failAndOfferRetry(TitleState::CHINESE_USER_LOGIN); }

    // Bringing the device up to date (OpeningSceneUpdates.cpp)
    void doCheckMaintenance();
    void doCanPlay();
    void showAgreeDialog(Callback onAgreed);
    void doInMaintenance();
    void doCommunicationFailure() { failAndOfferRetry(TitleState::CHECK_MAINTENANCE); }
    void doUpdateUserData();
    void onVersionRefused(const std::vector<GameServerError>& errors);
    void doSaveOpeningState();
    void chooseRoadToAssets();
    void doDeleteAsset();
    void doAutoAssetReset();
    void doUpdateMasterData();
    void onMasterDataUpdated(bool succeeded);
    void updateMasterDataProgress();
    void doAssetPreparation();
    void checkFont();

    // The partner app (OpeningScenePartnerLink.cpp)
    void doConfirmDavoziConnect() { request(TitleState::ASSET_PREPARATION); }
    void doCheckDavoziToken() { request(TitleState::ASSET_PREPARATION); }
    void doRequestDavoziOtp();
    void doRequestDavoziConnection();
    void doShowDavoziConnected();

    // Into the game (OpeningSceneHandOver.cpp)
    void doResumeBikeScene();
    void doUpdateLastSignatureSuccess();
    void doUpdateLastSignatureFailure();
    void doBeforeRunningApp();
    void doCheckTutorial();
    void doStartTutorial();
    void doRunningApp();
    void goHome();
    void showFinished();

    // The opening's battle, when it begins at the title (OpeningSceneBattle.cpp)
    void doPrepareOpeningBattle();
    void doPrepareOpeningBattleAssets();
    void doReadyForOpening();
    void doOpeningBattle();
    static void prepareHomeAssets();
    static void prepareTutorialAssets();

    TitleState currentState = TitleState::NONE;
    TitleState nextState = TitleState::NONE;
    engine::Queue& sceneQueue = engine::serialQueue("OpeningScene");
    engine::Ref<AsyncResourceLoader> pictureLoader;
    TitleView* view = nullptr;
    std::string currentShownTitle;
    bool isReturnFromOpening = false;
    bool isMovingScene = false;
    bool isStartTapped = false;
    bool isSecretOpeningRequested = false;
    bool isMigrated = false;
    PlatformLogin platformLoginState = PlatformLogin::NONE;
    std::shared_ptr<StateUpdateMasterData> masterDataUpdater;
    engine::Ref<MigrationVerifyDialog> migrationVerifyDialog;

    // The next error dialog
    std::string errorMessage;
    TitleState retryState = TitleState::BACK_TO_TITLE;
    int errorCount = 0;
    int lastErrorCode = 0;
    std::vector<GameServerError> lastErrors;
};

}
