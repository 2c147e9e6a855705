/*
 * Works out what the traps do to the bike. checkTrapCollisions asks the trap layer for one
 * collision per call and turns it into a bounce, a hit, a knock back or a laser's effect. Whether
 * a hit counts is up to Invincibility, and a hit that counts also costs chain. The damage and
 * sound of gravitational fields have their own ways in and don't pass through the collision check.
 */
#include "game/battle/ride/controller/Traps.h"

#include "game/base/callIfSet.h"
#include "game/battle/ride/BikeRide.h"
#include "game/battle/ride/controller/Chain.h"
#include "game/battle/ride/controller/Invincibility.h"
#include "game/battle/ride/logRide.h"
#include "game/battle/rules/BikeQuest.h"
#include "game/battle/rules/BikeState.h"
#include "game/battle/stages/BikeActionLayer.h"
#include "game/battle/stages/BikeTrapLayer.h"
#include "game/platform/sound/BikeQuestSoundProxy.h"
#include "game/platform/sound/BikeSoundController.h"

#include <cmath>

namespace korvan {

namespace {

using Trap = TrapMaster::Type;

// Traps that aren't listed here still throw the bike up, only without a sound of their own.
constexpr std::pair<Trap, BikeSoundController::BankSoundType> BOUNCE_SOUNDS[] = {
    { Trap::WATER, BikeSoundController::STAMP },
    { Trap::WATER_ALT, BikeSoundController::STAMP },
    { Trap::PLUMECRASH_RED, BikeSoundController::COLLISION_1 },
    { Trap::PLUMECRASH_YELLOW, BikeSoundController::COLLISION_2 },
    { Trap::PLUMECRASH_BLUE, BikeSoundController::COLLISION_5 },
    { Trap::WHISKERTON_WATER, BikeSoundController::ENEMY_DEATH },
};

}

void Traps::checkTrapCollisions(float dt)
{
    using enum BikeTrapLayer::Collision;
    const RideState state = ride.motion.getState();
    const bool isJumping = state == RideState::Jump1 || state == RideState::Jump2;
    // Hidden at the start of every check, so the effect can't stay on once the bike has left the
    // laser.
    ride.actionLayer->setBarrierDeflectionEffectVisible(false);
    Trap trap = Trap::EMPTY;
    const auto collision = ride.actionLayer->getTrapLayer()->checkTrapsCollision(ride.actionLayer->getBikePoint(),
        ride.motion.isFalling(), isJumping, bounced, ride.course.getFirstMapPartsInstance(), &trap);

    if (collision == LASER) {
        // Right after a flight the laser does nothing at all; with a barrier it is deflected, and
        // only without either is it a hit.
        if (invincibility.hasJustFlown())
            return;
        if (invincibility.hasBarrier())
            return invincibility.deflectLaser(dt);
        logRide(BikeLogTag::TRAP_HIT, "HIT LASER");
        return sufferTrap(ride.events.onBikeTrapCollision, "HIT");
    }

    // Reached on every check without a laser, even when nothing was touched, so that contact with
    // the laser ends as soon as the bike is out of it.
    invincibility.leaveLaser();
    if (collision == BOUNCE)
        bounceOff(trap);
    else if (collision == HIT)
        sufferTrap(ride.events.onBikeTrapCollision, "HIT");
    else if (collision == KNOCK_BACK)
        sufferTrap(ride.events.onBikeRubbleKnockBack, "KNOCK_BACK");
}

void Traps::bounceOff(Trap trap)
{
    // Stays set until endBounce and is handed to the trap layer with each check, so the layer
    // knows that the bike has already been thrown up.
    bounced = true;
    ride.motion.setState(RideState::OnGround);
    ride.actionLayer->playLandingEffect();
    ride.motion.executeFirstJump();
    logRide(BikeLogTag::TRAP_HIT, "BOUNCE");
    for (const auto& [type, sound] : BOUNCE_SOUNDS) {
        if (type == trap)
            ride.soundController->playBankEffect(sound);
    }
}

void Traps::sufferTrap(const std::function<void()>& report, const char* logged)
{
    // On a fever tile the bike takes no hit, even when it is vulnerable.
    if (!invincibility.getIsVulnerableToTrap() || ride.course.bikeOnFeverTile(ride.motion.position.x))
        return;

    if (const auto& sounds = ride.battle.getQuest()->getSoundProxy())
        sounds->playTrapHit();
    ride.actionLayer->playHitTrapEffect();
    chain.decreaseChainCount();
    callIfSet(report);
    invincibility.startBikeInvincibleByCollision(true);
    logRide(BikeLogTag::TRAP_HIT, logged);
}

void Traps::onGravitationalFieldDamage(int damage)
{
    if (damage <= 0 || !invincibility.getIsVulnerableToTrap())
        return;
    // Fractions are cut off and HP never falls below 0: 100.5 HP less 30 damage gives 70.5, stored
    // as 70.
    ride.battle.setHp(std::max(std::trunc(ride.battle.getHp() - damage), 0.f));
    callIfSet(ride.events.onPlayerHpChanged);
}

void Traps::updateGravitationalFieldSound()
{
    float volume = 0;
    float semitones = 0;
    ride.actionLayer->getTrapLayer()->getGravitationalFieldSoundFactor(
        ride.actionLayer->getBikePoint(), &volume, &semitones);
    if (volume == 0)
        return ride.soundController->stopGravitationalFieldSound();
    ride.soundController->startGravitationalFieldSound();
    ride.soundController->setGravitationalFieldParameters(volume, semitones);
}

}
