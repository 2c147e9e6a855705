#pragma once

#include "game/title/scene/DataUpdates.h"
#include "game/title/scene/HandOver.h"
#include "game/title/scene/OpeningBattleRoad.h"
#include "game/title/scene/PlayerLogin.h"
#include "game/title/scene/PlayerMigration.h"
#include "game/title/scene/TitleMachine.h"

namespace korvan {

// The title, and the start-up behind it: from the tap through login and data updates to the home scene.
//
// It is a machine that takes one step a frame. A step ends by requesting the next state, at once or from a callback,
// and only the frame enters it. All of that happens on the engine thread; what blocks runs on the machine's queue and
// never sees the scene. The table in OpeningScene.cpp says what each state does.
class OpeningScene : public SceneBase {
public:
    using TitleState = korvan::TitleState;

    // A title is never resumed: OpeningManager::returnToTitle builds a new one.
    static engine::Ref<OpeningScene> create(bool isReturnFromOpening)
    {
        return engine::create<OpeningScene>(isReturnFromOpening);
    }
    bool init(bool isReturnFromOpening);

    TitleState getCurrentState() const { return title.currentState; }
    TitleState getNextState() const { return title.nextState; }
    void request(TitleState state) { title.request(state); }

    // Null until the layout is set up.
    TitleView* getView() const { return title.view; }
    const std::string& getCurrentShownTitle() const { return currentShownTitle; }

    bool getIsMovingScene() const { return isMovingScene; }
    void setIsMovingScene(bool isMoving) { isMovingScene = isMoving; }

    // Both give way to the battle that the opening has prepared: after its story, and at once.
    void startNovel() { OpeningBattleRoad::startNovel(); }
    void bikeLoading() { OpeningBattleRoad::bikeLoading(); }

    // The code of the last failed call to the payment service, which AUTHORIZE_FAILURE explains.
    void setLastErrorCode(int code) { migration.setLastErrorCode(code); }

    void onEnter() override;
    void update(float seconds) override;
    void onAndroidBackKeyPressed() override;
    bool checksMaintenanceOnReturn() const override { return false; }

protected:
    ~OpeningScene() override;

private:
    void enter(TitleState state);
    void doWait() { isMovingScene = false; }
    void doError();

    // Up to the start prompt, and there
    void doInit();
    void doSetupLayout();
    void buildView();
    void reloadUserData();
    void doShowStartButton();
    void startSecretOpening();
    void onStartTouch();
    void onQuestionPressed();
    void askToQuit();
    void doTapStartButton();
    void doAuthorizeSuccess();
    void showAgreeDialog(Callback onAgreed);
    void doPlayLostDescription();

    // The partner app. Every road of the link ends in ASSET_PREPARATION, so it never keeps the player out.
    void doRequestDavoziOtp();
    void doCheckDavoziToken();
    void doRequestDavoziConnection();
    void doShowDavoziConnected();

    TitleMachine title{ *this };
    PlayerLogin login{ title };
    PlayerMigration migration{ title };
    DataUpdates updates{ title };
    HandOver handOver{ title };
    OpeningBattleRoad openingBattle{ title };

    engine::Ref<AsyncResourceLoader> pictureLoader;
    std::string currentShownTitle;
    bool isMovingScene = false;
    int errorCount = 0;
};

}
