/*
 * Ties the road to the fight: it flattens the road for enemy actions, pushes the bike back, shifts
 * a far enemy and lets enemy skills lay pieces of road. The flat-road decision leaves
 * flatForEnemyAction for updateEnemyDistance to read. A knock-back runs from beginKnockback
 * through updateKnockback into a free fall, and clearRoadAfterKnockback moves its phase on; the
 * phase in turn decides whether the enemy may use a skill. An inserted part is remembered in
 * battle until another part leads the course.
 */
#include "game/battle/ride/BikeActionController.h"

#include "game/base/callIfSet.h"
#include "game/base/entryOf.h"
#include "game/battle/ride/BikeMapSequence.h"
#include "game/battle/ride/TutorialManager.h"
#include "game/battle/rules/BikeState.h"
#include "game/battle/rules/enemy/BikeEnemy.h"
#include "game/battle/stages/BikeActionLayer.h"
#include "game/battle/stages/BikeNode.h"
#include "game/battle/stages/BikeTrapLayer.h"
#include "game/master/enemies/EnemyMaster.h"
#include "game/master/enemies/EnemySkillMaster.h"
#include "game/platform/sound/BikeSoundController.h"
#include "game/platform/sound/SoundFiles.h"

namespace korvan {

namespace {

constexpr float ABOUT_TO_ACT = 0.1f; // of the enemy's wait
constexpr float SHORTEST_KNOCKBACK = 1;
constexpr char STAGE_PARTS_PROHIBITION[] = "stage_parts";

bool isAtClosest(const BikeEnemy& enemy)
{
    // Holds just for long-distance enemies. updateEnemyDistance clamps to this same bound, so
    // equality is met exactly.
    const EnemyMaster& row = *enemy.getSrcEnemy();
    return row.getIsLongDistance() && enemy.getDistance() == row.getFbsEnemyMaster().min_distance();
}

}

void BikeActionController::setFlatMode(bool isFlat)
{
    mapSequence->setFlatGroundMode(isFlat);
}

bool BikeActionController::mapIsFlatten() const
{
    // The second half covers a player who is out of HP in a shared run that isn't cleared yet: the
    // course need not be flat for that.
    return mapSequence->isFlatState() || (battle.isSharedRun() && battle.getHp() <= 0 && !battle.isClear());
}

void BikeActionController::updateMapFlatMode()
{
    // Cleared before the decision, which sets it again only if it gets as far as the enemy.
    flatForEnemyAction = false;
    setFlatMode(wantsFlatRoad());
}

// Whatever takes the player's eyes off the road gets a road without gaps.
bool BikeActionController::wantsFlatRoad()
{
    auto* tutorial = TutorialManager::getInstance();
    // The order of these tests is their priority: the lesson's wish comes before the fight, and a
    // fever before the enemy's action.
    if (tutorial->getEnableFlatMode())
        return true;
    if (tutorial->getWaitingFirstParts()) {
        tutorial->setWaitingFirstParts(false);
        return false;
    }

    const RideState state = getRideState();
    // After the fight the road is flat, except when the enemy fell during a fever flight and the
    // bike still has HP.
    if (!isInBattle())
        return battle.getHp() <= 0 || state != RideState::FeverFlight;
    if (!battle.getRecordingTime())
        return true;
    if (battle.getFever() || state == RideState::FeverFlight)
        return false;
    // A flight that has outlasted its flight time gets a flat road whatever the enemy does.
    if (state == RideState::Flight && motion.getStateTime() > behavior.getFlightTime())
        return true;

    // Must be set before the return, since updateEnemyDistance uses it to stop the enemy's drift.
    flatForEnemyAction = isEnemyAboutToAct();
    const auto enemy = battle.getCurrentEnemy();
    const bool isComingClose = isAtClosest(*enemy) || (changingEnemyMode && enemy->getSrcEnemy()->getIsLongDistance());
    return flatForEnemyAction || isBeingKnockedBack() || isComingClose || enemy->getAnimating();
}

bool BikeActionController::isEnemyAboutToAct() const
{
    const auto enemy = battle.getCurrentEnemy();
    if (enemy->isSlow() || !enemy->getCurrentSkill())
        return false;
    if (battle.shouldShowTimeLimitCountDown())
        return enemy->getIsCurrentSkillImmediate();
    // The enemy counts as about to act when its wait is below 0.1, no retry wait is left and the
    // knock-back phase permits a skill.
    return enemy->getWait() < ABOUT_TO_ACT && battle.getEnemyWaitCountOnRetry() <= 0
        && doesKnockbackStateAllowEnemySkill();
}

void BikeActionController::beginKnockback(float seconds)
{
    actionLayer->playKnockBackEffect();
    bike->runKnockedBackAction();
    actionLayer->clearSphereWarningSigns();
    motion.setState(RideState::Knockback);
    // Short pushes are stretched to the minimum: 0.3 becomes 1, while 1.5 stays.
    knockback = { Knockback::PushedBack, std::max(seconds, SHORTEST_KNOCKBACK) };
    mapSequence->prepareKnockback();
}

void BikeActionController::updateKnockback(float dt)
{
    inGravitationalField = false;
    // A negative speed moves the road the other way, and the smoke gets the same sign.
    motion.speed = -KNOCKBACK_SPEED;
    bike->runSmokeAction(false, motion.speed);
    // Held at 0, so the frame that uses up the time also starts the fall. The phase stays
    // PushedBack until clearRoadAfterKnockback.
    knockback.time = std::max(knockback.time - dt, 0.f);
    if (knockback.time > 0)
        return;
    motion.startFreeFall();
    bike->runFreeFallAfterKnockBackAction();
    actionLayer->stopKnockBackEffect();
}

// The road on the screen is the plain one that was laid behind the bike; the course learns of it.
void BikeActionController::clearRoadAfterKnockback()
{
    mapSequence->addFlatBlockWidth(actionLayer->getRemainingSegmentDistance());
    // Still blocks enemy skills: just None and, for a skill without wait, OnFlatRoad let them
    // through.
    knockback.phase = Knockback::SpeedingUp;
    actionLayer->getTrapLayer()->removeAllTraps();
    actionLayer->clearItems();
    actionLayer->clearSpheres();
}

bool BikeActionController::doesKnockbackStateAllowEnemySkill() const
{
    const auto enemy = battle.getCurrentEnemy();
    // Without an enemy the answer is no in every phase. Outside a knock-back it is yes; on the
    // flat road it depends on the skill's own wait, and the remaining phases refuse.
    if (!enemy || knockback.phase != Knockback::OnFlatRoad)
        return enemy && knockback.phase == Knockback::None;
    return enemy->getCurrentSkill() && enemy->getCurrentSkill()->getWait() == 0;
}

void BikeActionController::addEnemyDistanceOffset(float distance, float seconds)
{
    // Adds to what is still unspent: 2 left over 1 second plus 4 over 3 seconds become 6 over 4
    // seconds.
    enemyDistanceOffset.distance += distance;
    enemyDistanceOffset.time += seconds;
}

// A far enemy drifts by the difference between its speed and the bike's.
void BikeActionController::updateEnemyDistance(float dt)
{
    const auto enemy = battle.getCurrentEnemy();
    // An enemy that has reached its closest distance stops drifting for good, until something else
    // sets its distance.
    if (!enemy || !enemy->getSrcEnemy()->getIsLongDistance() || enemy->getDistance() == 0 || isAtClosest(*enemy))
        return;
    const RideState state = getRideState();
    const bool isActing = (flatForEnemyAction || enemy->getIsExecutingSkill()) && mapIsFlatten();
    const bool isTakingOff = state == RideState::Flight && motion.getStateTime() <= behavior.getFlightPrepareTime();
    // Returning here also leaves the distance offset untouched, so its remaining share is spread
    // after the pause.
    if (changingEnemyMode || isActing || isTakingOff || state == RideState::SearchingForRecoveryPoint)
        return;

    // The road runs faster in flight, so the bike's speed is scaled alike. A mini flight counts as
    // flight too, but has a rate of its own.
    float rate = isFlight(state) ? behavior.getFlightSpeedMagnificationRate() : 1;
    if (state == RideState::MiniFlight)
        rate = currentMiniFlightRate();
    const auto row = enemy->getSrcEnemy()->getFbsEnemyMaster();
    float change = (row.speed() - rate * motion.speed) * dt * DISTANCE_PER_POINT;

    if (auto& [offset, time] = enemyDistanceOffset; time > 0) {
        // Never more than the time left: with 3 left over 0.2 seconds and a dt of 0.5, the step is
        // 0.2 and the share is the full 3, which leaves both at zero.
        const float step = std::min(dt, time);
        const float share = offset * step / time;
        change += share;
        offset -= share;
        time -= step;
    }
    // The drift and the offset are clamped together, so an offset that would carry the enemy past
    // a bound is cut there and not made up later.
    enemy->setDistance(std::min(std::max(enemy->getDistance() + change, row.min_distance()), row.max_distance()));
}

void BikeActionController::insertEnemyStagePart(const std::string& partsId, int slideSpeed, int trapDamage)
{
    mapSequence->insertEnemyStage(partsId, slideSpeed, trapDamage);
}

void BikeActionController::startPlayingStageInsertionSound(const EnemySkillMaster& skill, int index)
{
    constexpr auto LOOP = BikeSoundController::STAGE_INSERTION;
    // The running loop is stopped before the new sound is looked up, so two insertions in a row
    // don't share it.
    soundController->stopLoopEffect(LOOP, false);
    const std::string name = entryOf(skill.getSoundPathList(), index);
    auto own = name.empty() ? nullptr : openStream(resolveSound(assetToken, name));
    soundController->playLoopEffect(LOOP, own ? std::move(own) : soundController->getSoundByLoopType(LOOP));
}

void BikeActionController::hideStageInsertionEffectOnMapChange(const EnemySkillMaster& skill)
{
    // This id is what checkStageInsertionEnd compares with the first part, so it has to be taken
    // while the inserted part leads the course.
    if (const auto* first = mapSequence->getFirstMapPartsInstance())
        battle.setInsertedEnemyPart(first->getId());
    if (skill.getType() != EnemySkillType::STAGE_PARTS)
        return;
    // Keeps a second piece of road from being asked for while this one lasts;
    // checkStageInsertionEnd lifts it.
    battle.addProhibitedSkillByType(STAGE_PARTS_PROHIBITION);
    battle.setIsEnemySkillStageParts(true);
}

void BikeActionController::checkStageInsertionEnd()
{
    const auto* first = mapSequence->getFirstMapPartsInstance();
    // Runs on until the leading part is another one; with no part recorded there is nothing to
    // end.
    if (battle.getInsertedEnemyPart().empty() || (first && first->getId() == battle.getInsertedEnemyPart()))
        return;

    soundController->stopLoopEffect(BikeSoundController::STAGE_INSERTION, true);
    // Forgetting the part makes the next call return early, so the callback fires once for an
    // insertion.
    battle.setInsertedEnemyPart("");
    callIfSet(callbacks.onStageInsertionEffectFinished);
    battle.removeProhibitedSkillByType(STAGE_PARTS_PROHIBITION);
    battle.setIsEnemySkillStageParts(false);
    battle.disableKnockBackDistanceOverride();
}

void BikeActionController::startMultiSkillBackground(bool isTransformation)
{
    callIfSet(callbacks.onMultiSkillReceived, isTransformation);
}

}
