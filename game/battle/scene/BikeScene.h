#pragma once

#include "game/app/SceneBase.h"
#include "game/battle/scene/BattleRun.h"
#include "game/battle/scene/end/Continue.h"
#include "game/battle/scene/end/Defeat.h"
#include "game/battle/scene/end/GaveUpRoad.h"
#include "game/battle/scene/end/WinRoad.h"
#include "game/battle/scene/fight/ActionPlayer.h"
#include "game/battle/scene/fight/EnemyDistance.h"
#include "game/battle/scene/fight/TurnOrder.h"
#include "game/battle/scene/run/BattleStories.h"
#include "game/battle/scene/run/Interlude.h"
#include "game/battle/scene/run/PauseMenu.h"
#include "game/battle/scene/run/RideEvents.h"
#include "game/battle/scene/shared/RaidTime.h"
#include "game/battle/scene/shared/RoomSide.h"
#include "game/battle/scene/shared/WaitForOthers.h"
#include "game/ui/DoubleTapCover.h"

namespace korvan {

class BikeAssetFeature;

// One run of the battle state's quest, from its first story to the black bars. It alone is scheduled, and steps the
// ride, the layers and the action that plays by hand: so whatever it doesn't step stands still. What happens in each of
// its states is told by a table in BikeScene.cpp, and done by the objects below.
class BikeScene : public SceneBase, public TakesTouchesAtOnce {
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
    bool isLostAtTitle() const override;

    // Saves the run, and opens the menu if the run may be paused now.
    void showPauseMenu() { pause.show(); }
    // Gives the run up, as the pause menu does.
    void retire();
    bool getIsStopAllQav() const { return gaveUpRoad.getIsStopAllQav(); }
    // How fast the run's time passes; at 0 it stands still.
    void setUpdateRate(float rate) { updateRate = rate; }
    // In the middle of the run.
    void tellStory(const std::string& id, const Callback& onClosed) { stories.play({}, id, {}, onClosed); }

    // That which the run's script has held.
    void playHeldAction() { actions.playHeldAction(); }

    // For whoever watches or plays the run from outside. A continue replaces the layers and the controller.
    BikeSceneState getSceneState() const { return run.state; }
    bool sceneIsLoseState() const { return run.isLost(); }
    bool isPaused() const { return pause.isShown(); }
    NovelLayer* getNovelLayer() const { return stories.getNovelLayer(); }
    const BattleLayers& getLayers() const { return run.layers; }
    BikeActionController& getActionController() const { return *run.ride; }
    const std::shared_ptr<BikeBattleAction>& getCurrentAction() const { return actions.getCurrentAction(); }
    BattleAnimState getBattleAnimState() const { return actions.getBattleAnimState(); }

protected:
    ~BikeScene() override;

private:
    struct StateRow;
    static const StateRow& getStateRow(BikeSceneState state);

    bool initGame(bool isRetry);
    bool initActionController(bool isRetry);
    void applyLeaderSkills();
    void execEternalInvincible();
    void releaseGame();
    void afterRetryApi(std::optional<int> serverCount, bool playsContinueNovel);

    void firstUpdate(float dt);
    void advance(float dt);
    auto getShown() const;
    void logState();
    float getUpdateRate() const;
    void followRateWithMusic(float rate) const;
    bool holdFrame();
    bool updateRideAndLayers();
    bool updateRide();
    void updateState();
    void updateTimeLimit();
    void serveRequestsOfBattleState();

    BattleRun run{ *this };
    BattleStories stories{ run };
    ActionPlayer actions{ run, stories };
    EnemyDistance distance{ run };

    RoomSide room{ run };
    WaitForOthers waiting;
    PauseMenu pause{ run, stories, [this] { retire(); } };
    RaidTime raidTime{ run, pause };

    WinRoad winRoad{ run, waiting };
    GaveUpRoad gaveUpRoad{ run, stories, raidTime };
    Continue continuing{ run, std::bind_front(&BikeScene::afterRetryApi, this) };
    Defeat defeat{ run, stories, actions, raidTime, gaveUpRoad, continuing };

    RideEvents events{ run, distance, defeat };
    Interlude interlude{ run, stories, waiting, defeat, winRoad };
    TurnOrder turns{ run, actions, distance, events, defeat };

    BikeSceneState lastLoggedState = BikeSceneState::Unknown;
    float updateRate = 1;
    bool firstUpdatePending = false;
    bool isEternalInvincible = false;
    int backGroundCount = 0;
};

}
