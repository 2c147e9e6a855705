/*
 * Decides whether traps can hurt the bike and runs the timers behind that answer. Three
 * protections work side by side: a guard after a collision, a barrier from an item and a brief
 * guard after a flight. Their clocks live here, while the barrier's flags live in the battle
 * state, so hasBarrier asks there. A laser wears the barrier down through deflectLaser for as long
 * as it lasts, and leaveLaser settles what remains.
 */
#include "game/battle/ride/controller/Invincibility.h"

#include "game/battle/ride/BikeRide.h"
#include "game/battle/ride/logRide.h"
#include "game/battle/rules/BikeState.h"
#include "game/battle/stages/BikeActionLayer.h"
#include "game/battle/stages/BikeNode.h"
#include "game/platform/sound/BikeSoundController.h"
#include "game/platform/sound/playEffect.h"

namespace korvan {

namespace {

using InvincibleColor = BikeNode::InvincibleColor;

constexpr float AFTER_FLIGHT_GUARD = 0.2f;
constexpr float COLLISION_GUARD_SECONDS = 3;
constexpr float BARRIER_SECONDS_IN_A_LASER = 3;

// The aura blinks ever faster as the item runs out.
bool isAuraDark(float secondsLeft)
{
    // Dark and lit slots alternate, 0.15 seconds long at first and 0.08 from 2 seconds down. At
    // 3.2 seconds 3.2 / 0.15 gives slot 21, which is odd and dark; at 3.1 it is slot 20, lit. The
    // time can fall below zero while the bike is over a hole, and the test against 0 also takes a
    // remainder of -1 as odd.
    if (secondsLeft > 4.5f)
        return false;
    return static_cast<int>(secondsLeft / (secondsLeft <= 2 ? 0.08f : 0.15f)) % 2 != 0;
}

}

void Invincibility::update(float dt)
{
    updateBikeInvincibleByCollision(dt);
    updateBikeInvincibleItem();
    // The optional itself says whether the guard runs, so a time of 0 counts as protected. With
    // steps of 0.08 the third update reaches 0.24 and ends it.
    if (afterFlightTime && (*afterFlightTime += dt) > AFTER_FLIGHT_GUARD)
        afterFlightTime.reset();
}

bool Invincibility::getIsVulnerableToTrap() const
{
    const RideState state = ride.motion.getState();
    return state != RideState::Entering && !isRecovering(state) && !isFlight(state) && !hasBarrier() && !afterFlightTime
        && !collisionInvincible && ride.battle.enemyIsAlive();
}

void Invincibility::startBikeInvincibleByCollision(bool blinks)
{
    // A new hit replaces a running guard, so both the time and the safety zone have to be earned
    // again.
    collisionInvincible = CollisionGuard{};
    ride.motion.floatMode = BikeMotion::FloatMode::Floating;
    if (blinks && ride.battle.getHp() > 0)
        ride.bike->setCollisionBlinking(true);
}

void Invincibility::updateBikeInvincibleByCollision(float dt)
{
    if (!collisionInvincible)
        return;

    auto& [time, safetyZoneReached] = *collisionInvincible;
    time += dt;
    // Once reached, the zone stays noted. A zone passed after 1 second lets the guard end just
    // past 3 seconds; if the first one comes after 5, the guard lasts until then.
    safetyZoneReached = safetyZoneReached || ride.course.isOnSafetyZone(ride.motion.position.x);
    if (time <= COLLISION_GUARD_SECONDS || !safetyZoneReached)
        return;
    collisionInvincible.reset();
    ride.bike->setCollisionBlinking(false);
    ride.motion.floatMode = BikeMotion::FloatMode::UntilSolidGround;
}

bool Invincibility::hasBarrier() const
{
    return ride.battle.getInvincible() || ride.battle.getEternalInvincible();
}

void Invincibility::startInvincible(bool isEnhanced, bool isEternal)
{
    // A timed barrier must not replace an eternal one, as the flags set below would turn it into
    // one that runs out.
    if (ride.battle.getEternalInvincible() && !isEternal)
        return;

    playEffect(ride.token, Resources::Sound::Invincibility);
    invincibleTime = 0;
    ride.bike->playItemGet();
    ride.actionLayer->playItemCircleEffect();
    ride.bike->setInvincibleColor(isEnhanced || isEternal ? InvincibleColor::Enhanced : InvincibleColor::Normal);
    ride.bike->getInvincibleEffect()->setVisible(true);
    ride.battle.setInvincible(!isEternal);
    ride.battle.setEternalInvincible(isEternal);
    ride.battle.setIsEnhancedInvisible(isEnhanced);
}

void Invincibility::updateBikeInvincibleItem()
{
    if (!ride.battle.getInvincible() || ride.battle.getEternalInvincible())
        return;

    // The item runs on itemSeconds, not on the frame's dt that the other two guards use.
    invincibleTime += ride.itemSeconds;
    const float left = ride.behavior.getInvincibleTime() - invincibleTime;
    ride.bike->getInvincibleEffect()->setVisible(!isAuraDark(left));
    if (isAuraDark(left))
        ride.bike->setInvincibleColor(InvincibleColor::Normal);

    // It never ends over a hole.
    if (left <= 0 && ride.motion.isBackWheelOnAStep()) {
        ride.actionLayer->playItemCircleEffect();
        stopInvincible();
    }
}

void Invincibility::stopInvincible()
{
    invincibleTime = laserTime = 0;
    ride.bike->getInvincibleEffect()->setVisible(false);
    ride.bike->setInvincibleColor(InvincibleColor::Normal);
    ride.battle.setInvincible(false);
    ride.battle.setIsEnhancedInvisible(false);
}

void Invincibility::destroyInvincibleBarrier()
{
    stopInvincible();
    ride.motion.floatMode = BikeMotion::FloatMode::UntilSolidGround;
    ride.actionLayer->showBarrierBreakEffect();
    ride.soundController->playBankEffect(BikeSoundController::SHIELD_CRACK);
}

void Invincibility::deflectLaser(float dt)
{
    // The check comes before the time is added. With steps of 0.5, six calls bring the wear to 3
    // and the seventh breaks the barrier. Enhanced and eternal barriers gather no wear here.
    if (laserTime >= BARRIER_SECONDS_IN_A_LASER) {
        destroyInvincibleBarrier();
        logRide(BikeLogTag::TRAP_HIT, "LASER DEFLECTION END");
        return ride.soundController->stopLoopEffect(BikeSoundController::TRAP_DEFLECT, false);
    }

    if (!ride.battle.getIsEnhancedInvisible() && !ride.battle.getEternalInvincible())
        laserTime += dt;
    ride.actionLayer->setBarrierDeflectionEffectVisible(true);
    logRide(BikeLogTag::TRAP_HIT, "LASER DEFLECTION START");
    ride.soundController->playLoopEffect(BikeSoundController::TRAP_DEFLECT);
}

// A barrier that a laser has worn doesn't outlast it.
void Invincibility::leaveLaser()
{
    ride.soundController->stopLoopEffect(BikeSoundController::TRAP_DEFLECT, false);
    // Even one frame of wear is enough to break a timed barrier on leaving. If deflectLaser has
    // already broken it, stopInvincible has cleared laserTime and nothing breaks twice.
    if (ride.battle.getInvincible() && laserTime > 0)
        destroyInvincibleBarrier();
}

}
