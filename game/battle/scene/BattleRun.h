#pragma once

#include "game/battle/rules/BikeSceneState.h"
#include "game/battle/scene/run/BattleLayers.h"

namespace korvan {

class BikeActionController;
class BikeQuest;
class BikeState;
class SceneBase;
class SoulGaugeController;

// The run that is on the screen, as the objects of its scene share it.
struct BattleRun {
    explicit BattleRun(SceneBase& scene);
    ~BattleRun();

    void enter(BikeSceneState next);
    // From the lose screen to the scene that follows.
    bool isLost() const;

    SceneBase& scene;
    BikeState& battle;
    const std::shared_ptr<BikeQuest> quest;
    AssetToken token;
    bool isResumed = false; // from the saved run

    BikeSceneState state = BikeSceneState::Unknown;
    float stateTime = 0;
    float realStep = 0; // of this frame
    float step = 0; // the same at the run's own pace

    // A continue builds these anew.
    BattleLayers layers;
    engine::Ref<BikeActionController> ride;
    std::shared_ptr<SoulGaugeController> soulGauge;
    bool hasLeaderSkillBgm = false; // which no other music replaces
};

}
