#pragma once

#include "game/app/SceneBase.h"
#include "game/assets/AssetToken.h"
#include "game/battle/rules/BattleRecords.h"
#include "game/battle/scene/BattleRun.h"
#include "game/battle/scene/end/Continue.h"
#include "game/battle/scene/end/Defeat.h"
#include "game/battle/scene/end/GaveUpRoad.h"
#include "game/battle/scene/end/WinRoad.h"
#include "game/battle/scene/fight/EnemyDistance.h"
#include "game/battle/scene/run/BattleStories.h"
#include "game/battle/scene/run/PauseMenu.h"
#include "game/battle/scene/run/RideEvents.h"
#include "game/battle/scene/shared/RaidTime.h"
#include "game/battle/scene/shared/RoomSide.h"
#include "game/battle/scene/shared/WaitForOthers.h"
#include "game/master/skills/SkillEffectSequence.h"

#include <optional>

namespace korvan {

class BattleAnimRenderer;
class BikeActionController;
class BikeAssetFeature;
class NovelLayer;
class TutorialContentMaster;

// One run of the battle state's quest, from its first story to the black bars. It alone is scheduled, and steps the
// ride, the layers and the action that plays by hand: so whatever it doesn't step stands still. Its states are a table
// in run/Frame.cpp, and each group of members below has a source file of its own.
class BikeScene : public SceneBase {
public:
    using BikeSceneState = korvan::BikeSceneState;

    // Null when the stage can't be built. BikeLoadingScene is the way in.
    static engine::Ref<BikeScene> create(const AssetToken& token, bool isResumed);
    static BikeScene* getRunning() { return engine::runningSceneAs<BikeScene>(); }
    static void getRequiredAssets(AssetNames& names);
    static void getRequiredContentAssets(AssetNames& names, const BikeAssetFeature& features);
    static bool questIsOpening();
    static std::string_view getStateTag(BikeSceneState state);

    BikeScene();
    bool init(const AssetToken& token, bool isResumed);

    void onEnter() override;
    void update(float dt) override;
    void onAndroidBackKeyPressed() override;
    void willResignActive() override;

    // Saves the run, and opens the menu if the run may be paused now.
    void showPauseMenu() { pause.show(); }
    // Gives the run up, as the pause menu does.
    void retire() { gaveUpRoad.retire(); }
    bool getIsStopAllQav() const { return gaveUpRoad.getIsStopAllQav(); }
    // How fast the run's time passes; at 0 it stands still.
    void setUpdateRate(float rate) { updateRate = rate; }
    // In the middle of the run.
    void tellStory(const std::string& id, const Callback& onClosed) { stories.play({}, id, {}, onClosed); }
    // That which the run's script has held.
    void playHeldAction();

    // For whoever watches or plays the run from outside. A continue replaces the layers and the controller.
    BikeSceneState getSceneState() const { return sceneState; }
    bool sceneIsLoseState() const { return run.isLost(); }
    bool isPaused() const { return pause.isShown(); }
    NovelLayer* getNovelLayer() const { return stories.getNovelLayer(); }
    const BattleLayers& getLayers() const { return layers; }
    BikeActionController& getActionController() const { return *actionController; }
    const std::shared_ptr<BikeBattleAction>& getCurrentAction() const { return playing.action; }
    BattleAnimState getBattleAnimState() const { return playing.step; }

protected:
    ~BikeScene() override;

private:
    using Action = std::shared_ptr<BikeBattleAction>;

    struct StateRow;

    // The action that is being shown.
    struct Playing {
        Action action;
        engine::Ref<BattleAnimRenderer> renderer;
        std::optional<SkillEffectSequence> sequence;
        BattleAnimState step = BattleAnimState::NONE;
        bool isStepFinished = false;
        bool continuesToNextAction = false;
        bool isNovelPlaying = false;
    };

    // BikeScene.cpp
    bool initGame(bool isRetry);
    bool initActionController(bool isRetry);
    void applyLeaderSkills();
    void releaseGame();
    void openRun();
    void openResumedRun();
    void afterRetryApi(std::optional<int> serverCount, bool playsContinueNovel);
    void execEternalInvincible();
    bool questIsFirstTutorial() const;
    void playBattleStart();
    void warnOfBoss();
    void showUnitForBattle();
    void showEnemy();
    void waitForBattle();
    void playInitializeEnemy();

    // run/Frame.cpp
    static const StateRow& getStateRow(BikeSceneState state);
    void enter(BikeSceneState state) { run.enter(state); }
    void firstUpdate(float dt);
    float getUpdateRate() const;
    void followRateWithMusic(float rate) const;
    bool holdFrame();
    bool updateRideAndLayers();
    bool updateRide();
    void updateState();
    void updateTimeLimit();
    void serveRequestsOfBattleState();
    void updateBattleSign();
    void updateBossWarning();
    void updateWinBeforeAnimationState();
    void updateWinAnimationState();

    // run/Stories.cpp
    bool shouldPlay(const std::string& storyId) const;
    void playQuestStartNovel();
    void playTutorialQuestStartNovel();
    void playSoulNovel();
    void playEnemyNovel();
    void updateWaitForEnemyNovel();
    void afterEnemyNovel();
    void playRendererNovel();
    void playBattleAfterNovel();
    void updateWaitForBattleAfterNovel();
    void afterBattleNovel();
    void updateWaitForContinueNovel();

    // fight/Idle.cpp
    void updateIdleState();
    void updateDecidedBattle();
    bool playNextAction();
    bool mayEnemyAct(BikeBattleAction& action) const;
    bool waitsForOtherPlayers();
    void updateBikeState();
    void updateAnimationUnit();
    bool isAnotherBattleSkillQueued() const;
    bool isRideHeldByAction() const;

    // fight/Actions.cpp
    void playUnitAnimation(const Action& action);
    void playEnemyAnimation(const Action& action);
    void playPoisonDeadAnimation(const Action& action);
    void playPartyAction(const Action& action, bool announcesSummon);
    bool setupBattleAnimation(const Action& action);
    void skipAction(const Action& action);
    void updateBattleAnimation();
    bool updateBattleAnimationState();
    bool finishBattleAnimation();
    void updateEndEffect();
    void dropAction();
    void putCurrentActionBack();
    void releaseBattleAnimation();

    BattleRun run{ *this };
    RoomSide room{ run };
    WaitForOthers waiting;
    BattleStories stories{ run };
    EnemyDistance distance{ run };
    PauseMenu pause{ run, stories, [this] { retire(); } };
    RaidTime raidTime{ run, pause };
    GaveUpRoad gaveUpRoad{ run, stories, raidTime };
    Continue continuing{ run, std::bind_front(&BikeScene::afterRetryApi, this) };
    Defeat defeat{ run, stories, raidTime, gaveUpRoad, continuing, [this] { dropAction(); } };
    RideEvents events{ run, distance, [this] { defeat.showLoseDialogIfKenroIsDead(); } };
    WinRoad winRoad{ run, waiting };

    BikeState& battle = run.battle;
    const std::shared_ptr<BikeQuest>& quest = run.quest;
    AssetToken& assetToken = run.token;
    std::shared_ptr<TutorialContentMaster> tutorialContent;
    bool& isResumedProcess = run.isResumed;

    BattleLayers& layers = run.layers;
    engine::Ref<BikeActionController>& actionController = run.ride;
    std::shared_ptr<SoulGaugeController>& soulGaugeController = run.soulGauge;

    BikeSceneState& sceneState = run.state;
    BikeSceneState lastLoggedState = BikeSceneState::Unknown;
    float realStep = 0; // of this frame
    float step = 0; // the same at the run's own pace
    float updateRate = 1;
    float& stateTimer = run.stateTime;
    bool firstUpdatePending = false;
    bool isResumedInBattle = false;

    Playing playing;
    bool isEternalInvincible = false;

    int backGroundCount = 0;
};

}
