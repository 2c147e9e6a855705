#pragma once

#include "game/battle/stages/BikeTrapLayer.h"
#include "game/platform/sound/BikeSoundController.h"

namespace korvan {

// What a trap is told in order to arm.
struct TrapApproach {
    float speed; // never 0
    bool isInterpolated;
    const BikeMapPartsInstance* instance;
    BikeSoundController* sounds;
};

// What it is told in order to move.
struct TrapFrame {
    float dt;
    float speed;
    float courseSpeed;
    engine::Point bike;
    bool vulnerable;
    const BikeTrapLayer::DamageHandler& onFieldDamage;
    const LaidRoad& road;
    const BikeMapPartsInstance* instance;
    BikeSoundController* sounds;
};

// The bike as traps meet it, and what has come of that so far in this frame.
struct TrapContact {
    using Collision = BikeTrapLayer::Collision;

    engine::Point bike;
    bool stomping;
    bool airborne;
    bool bounceUnderWay;
    const BikeMapPartsInstance* instance;

    Collision result = Collision::NONE;
    TrapMaster::Type hitType = TrapMaster::Type::EMPTY;

    bool passesAbove(const engine::Node& trap) const { return airborne && !stomping && trap.getPositionY() <= bike.y; }

    // The first bounce settles the frame, and after a laser nothing else counts.
    void merge(Collision collision, TrapMaster::Type type)
    {
        if (result == Collision::BOUNCE)
            return;
        hitType = type;
        result = result == Collision::LASER ? result : collision;
    }
};

inline void playTrapSound(BikeSoundController* sounds, BikeSoundController::BankSoundType sound)
{
    if (sounds)
        sounds->playBankEffect(sound);
}

}
