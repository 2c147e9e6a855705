#include "game/battle/ride/BikeActionController.h"

#include "game/base/callIfSet.h"
#include "game/battle/ride/BikeMapSequence.h"
#include "game/battle/ride/logRide.h"
#include "game/battle/rules/BikeQuest.h"
#include "game/battle/rules/BikeState.h"
#include "game/battle/stages/BikeActionLayer.h"
#include "game/battle/stages/BikeNode.h"
#include "game/battle/stages/BikeTrapLayer.h"
#include "game/platform/sound/BikeQuestSoundProxy.h"
#include "game/platform/sound/BikeSoundController.h"
#include "game/platform/sound/playEffect.h"

#include <cmath>

namespace korvan {

namespace {

using Trap = TrapMaster::Type;
using InvincibleColor = BikeNode::InvincibleColor;

constexpr float COLLISION_GUARD_SECONDS = 3;
constexpr float BARRIER_SECONDS_IN_A_LASER = 3;

constexpr std::pair<Trap, BikeSoundController::BankSoundType> BOUNCE_SOUNDS[] = {
    { Trap::WATER, BikeSoundController::STAMP },
    { Trap::WATER_ALT, BikeSoundController::STAMP },
    { Trap::PLUMECRASH_RED, BikeSoundController::COLLISION_1 },
    { Trap::PLUMECRASH_YELLOW, BikeSoundController::COLLISION_2 },
    { Trap::PLUMECRASH_BLUE, BikeSoundController::COLLISION_5 },
    { Trap::WHISKERTON_WATER, BikeSoundController::ENEMY_DEATH },
};

// The aura blinks ever faster as the item runs out.
bool isAuraDark(float secondsLeft)
{
    if (secondsLeft > 4.5f)
        return false;
    return static_cast<int>(secondsLeft / (secondsLeft <= 2 ? 0.08f : 0.15f)) % 2 != 0;
}

}

bool BikeActionController::getIsVulnerableToTrap() const
{
    const RideState state = getRideState();
    return state != RideState::Entering && !isRecovering(state) && !isFlight(state) && !isInvincible()
        && !afterFlightTime && !collisionInvincible && battle.enemyIsAlive();
}

int BikeActionController::getCurrentTrapDamage() const
{
    return mapSequence->getTrapDamageFromMap(motion.position.x);
}

void BikeActionController::checkTrapCollisions(float dt)
{
    using enum BikeTrapLayer::Collision;
    const bool isJumping = getRideState() == RideState::Jump1 || getRideState() == RideState::Jump2;
    actionLayer->setBarrierDeflectionEffectVisible(false);
    Trap trap = Trap::EMPTY;
    const auto collision = actionLayer->getTrapLayer()->checkTrapsCollision(actionLayer->getBikePoint(),
        motion.isFalling(), isJumping, bounced, mapSequence->getFirstMapPartsInstance(), &trap);

    if (collision == LASER) {
        if (afterFlightTime)
            return;
        if (isInvincible())
            return deflectLaser(dt);
        logRide(BikeLogTag::TRAP_HIT, "HIT LASER");
        return sufferTrap(callbacks.onBikeTrapCollision, "HIT");
    }

    soundController->stopLoopEffect(BikeSoundController::TRAP_DEFLECT, false);
    if (battle.getInvincible() && laserTime > 0)
        destroyInvincibleBarrier();
    if (collision == BOUNCE)
        bounceOff(trap);
    else if (collision == HIT)
        sufferTrap(callbacks.onBikeTrapCollision, "HIT");
    else if (collision == KNOCK_BACK)
        sufferTrap(callbacks.onBikeRubbleKnockBack, "KNOCK_BACK");
}

void BikeActionController::deflectLaser(float dt)
{
    if (laserTime >= BARRIER_SECONDS_IN_A_LASER) {
        destroyInvincibleBarrier();
        logRide(BikeLogTag::TRAP_HIT, "LASER DEFLECTION END");
        return soundController->stopLoopEffect(BikeSoundController::TRAP_DEFLECT, false);
    }

    if (!battle.getIsEnhancedInvisible() && !battle.getEternalInvincible())
        laserTime += dt;
    actionLayer->setBarrierDeflectionEffectVisible(true);
    logRide(BikeLogTag::TRAP_HIT, "LASER DEFLECTION START");
    soundController->playLoopEffect(BikeSoundController::TRAP_DEFLECT);
}

void BikeActionController::bounceOff(Trap trap)
{
    bounced = true;
    motion.setState(RideState::OnGround);
    actionLayer->playLandingEffect();
    motion.executeFirstJump();
    logRide(BikeLogTag::TRAP_HIT, "BOUNCE");
    for (const auto& [type, sound] : BOUNCE_SOUNDS) {
        if (type == trap)
            soundController->playBankEffect(sound);
    }
}

void BikeActionController::sufferTrap(const std::function<void()>& report, const char* logged)
{
    if (!getIsVulnerableToTrap() || mapSequence->bikeOnFeverTile(motion.position.x))
        return;

    if (const auto& sounds = battle.getQuest()->getSoundProxy())
        sounds->playTrapHit();
    actionLayer->playHitTrapEffect();
    decreaseChainCount();
    callIfSet(report);
    startBikeInvincibleByCollision(true);
    logRide(BikeLogTag::TRAP_HIT, logged);
}

void BikeActionController::onGravitationalFieldDamage(int damage)
{
    if (damage <= 0 || !getIsVulnerableToTrap())
        return;
    battle.setHp(std::max(std::trunc(battle.getHp() - damage), 0.f));
    callIfSet(callbacks.onPlayerHpChanged);
}

void BikeActionController::startInvincible(bool isEnhanced, bool isEternal)
{
    if (battle.getEternalInvincible() && !isEternal)
        return;

    playEffect(assetToken, Resources::Sound::Invincibility);
    invincibleTime = 0;
    bike->playItemGet();
    actionLayer->playItemCircleEffect();
    bike->setInvincibleColor(isEnhanced || isEternal ? InvincibleColor::Enhanced : InvincibleColor::Normal);
    bike->getInvincibleEffect()->setVisible(true);
    battle.setInvincible(!isEternal);
    battle.setEternalInvincible(isEternal);
    battle.setIsEnhancedInvisible(isEnhanced);
}

void BikeActionController::updateBikeInvincibleItem()
{
    if (!battle.getInvincible() || battle.getEternalInvincible())
        return;

    invincibleTime += itemSeconds;
    const float left = behavior.getInvincibleTime() - invincibleTime;
    bike->getInvincibleEffect()->setVisible(!isAuraDark(left));
    if (isAuraDark(left))
        bike->setInvincibleColor(InvincibleColor::Normal);

    // It never ends over a hole.
    if (left <= 0 && motion.isBackWheelOnAStep()) {
        actionLayer->playItemCircleEffect();
        stopInvincible();
    }
}

void BikeActionController::stopInvincible()
{
    invincibleTime = laserTime = 0;
    bike->getInvincibleEffect()->setVisible(false);
    bike->setInvincibleColor(InvincibleColor::Normal);
    battle.setInvincible(false);
    battle.setIsEnhancedInvisible(false);
}

void BikeActionController::destroyInvincibleBarrier()
{
    stopInvincible();
    motion.floatMode = BikeMotion::FloatMode::UntilSolidGround;
    actionLayer->showBarrierBreakEffect();
    soundController->playBankEffect(BikeSoundController::SHIELD_CRACK);
}

void BikeActionController::startBikeInvincibleByCollision(bool blinks)
{
    collisionInvincible = CollisionGuard{};
    motion.floatMode = BikeMotion::FloatMode::Floating;
    if (blinks && battle.getHp() > 0)
        bike->setCollisionBlinking(true);
}

void BikeActionController::updateBikeInvincibleByCollision(float dt)
{
    if (!collisionInvincible)
        return;

    auto& [time, safetyZoneReached] = *collisionInvincible;
    time += dt;
    safetyZoneReached = safetyZoneReached || mapSequence->isOnSafetyZone(motion.position.x);
    if (time <= COLLISION_GUARD_SECONDS || !safetyZoneReached)
        return;
    collisionInvincible.reset();
    bike->setCollisionBlinking(false);
    motion.floatMode = BikeMotion::FloatMode::UntilSolidGround;
}

}
