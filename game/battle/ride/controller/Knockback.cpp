/*
 * Takes the bike through a knockback in phases: pushed backwards, braked to a stop, sped up again
 * and then kept on flat road until that ends. The phase moves on only through calls from outside,
 * in the order begin, push, clearRoadOnceStopped, onFullSpeed and endWithFlatRoad.
 */
#include "game/battle/ride/controller/Knockback.h"

#include "game/battle/ride/BikeRide.h"
#include "game/battle/rules/BikeState.h"
#include "game/battle/rules/enemy/BikeEnemy.h"
#include "game/battle/stages/BikeActionLayer.h"
#include "game/battle/stages/BikeNode.h"
#include "game/battle/stages/BikeTrapLayer.h"
#include "game/master/enemies/EnemySkillMaster.h"

#include <algorithm>

namespace korvan {

namespace {
constexpr float SHORTEST = 1;
constexpr float BRAKING = 4;
}

void Knockback::begin(float seconds)
{
    ride.actionLayer->playKnockBackEffect();
    ride.bike->runKnockedBackAction();
    ride.actionLayer->clearSphereWarningSigns();
    ride.motion.setState(RideState::Knockback);
    phase = PushedBack;
    // Shorter pushes are lengthened: 0.2 seconds become 1.
    secondsLeft = std::max(seconds, SHORTEST);
    ride.course.prepareKnockback();
}

void Knockback::push(float dt)
{
    // Set on each push, the last one included, so braking starts from full backward speed.
    ride.motion.speed = -SPEED;
    ride.bike->runSmokeAction(false, ride.motion.speed);
    secondsLeft = std::max(secondsLeft - dt, 0.f);
    if (secondsLeft > 0)
        return;
    ride.motion.startFreeFall();
    ride.bike->runFreeFallAfterKnockBackAction();
    ride.actionLayer->stopKnockBackEffect();
}

float Knockback::getBraking() const
{
    return isBeingKnockedBack() && ride.motion.speed < 0 ? BRAKING : 1;
}

// The road on the screen is the plain one that was laid behind the bike; the course learns of it.
void Knockback::clearRoadOnceStopped()
{
    // Needs a push first: before it the speed may still be positive, which would count as having
    // stopped.
    if (!isBeingKnockedBack() || ride.motion.speed < 0)
        return;
    phase = SpeedingUp;
    ride.course.addFlatBlockWidth(ride.actionLayer->getRemainingSegmentDistance());
    ride.actionLayer->getTrapLayer()->removeAllTraps();
    ride.actionLayer->clearItems();
    ride.actionLayer->clearSpheres();
}

void Knockback::onFullSpeed()
{
    if (phase == SpeedingUp)
        phase = OnFlatRoad;
}

void Knockback::endWithFlatRoad()
{
    if (phase == OnFlatRoad && !ride.mapIsFlatten())
        phase = None;
}

bool Knockback::doesKnockbackStateAllowEnemySkill() const
{
    const auto enemy = ride.battle.getCurrentEnemy();
    // Without an enemy the answer is no. On flat road only a current skill with no wait left may
    // run, and the two phases before it allow none.
    if (!enemy || phase != OnFlatRoad)
        return enemy && phase == None;
    return enemy->getCurrentSkill() && enemy->getCurrentSkill()->getWait() == 0;
}

}
