#pragma once

#include "game/assets/AssetToken.h"
#include "game/battle/ride/BikeActionControllerCallbacks.h"
#include "game/battle/ride/BikeMapSequence.h"
#include "game/battle/ride/motion/BikeMotion.h"

namespace korvan {

class BikeActionLayer;
class BikeNode;
class BikeSoundController;
class BikeState;
class SoulGaugeController;

// The ride that is on the screen, as the objects of its controller share it.
struct BikeRide {
    explicit BikeRide(BikeMotion::Owner& owner);
    ~BikeRide();

    bool isInBattle() const;
    bool mapIsFlatten() const;
    void playBattleVoice(int type) const;

    BikeState& battle;
    AssetToken token;
    engine::Ref<BikeActionLayer> actionLayer;
    engine::Ref<BikeSoundController> soundController;
    std::shared_ptr<SoulGaugeController> soulGaugeController;
    BikeNode* bike = nullptr;
    BikeActionControllerCallbacks events; // which the scene's RideEvents hears

    BikeBehavior behavior;
    BikeMapSequence course;
    BikeMotion motion;
    float itemSeconds = 0; // of this frame: items last only while the fight goes on
};

}
