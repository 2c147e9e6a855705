/*
 * Decides when the road goes flat, moves a far enemy nearer or farther, and follows a piece of
 * road that an enemy skill has inserted. updateMapFlatMode also notes whether the enemy is about
 * to act, and updateEnemyDistance reads that note to hold the enemy still, so the decision should
 * come first in a frame. An inserted part's id is kept in battle from
 * hideStageInsertionEffectOnMapChange until checkStageInsertionEnd sees another part in front.
 */
#include "game/battle/ride/controller/EnemyAhead.h"

#include "game/base/callIfSet.h"
#include "game/base/entryOf.h"
#include "game/battle/ride/BikeRide.h"
#include "game/battle/ride/TutorialManager.h"
#include "game/battle/ride/controller/Flight.h"
#include "game/battle/ride/controller/Knockback.h"
#include "game/battle/rules/BikeState.h"
#include "game/battle/rules/enemy/BikeEnemy.h"
#include "game/master/enemies/EnemyMaster.h"
#include "game/master/enemies/EnemySkillMaster.h"
#include "game/platform/sound/BikeSoundController.h"
#include "game/platform/sound/SoundFiles.h"

#include <algorithm>

namespace korvan {

namespace {

constexpr float ABOUT_TO_ACT = 0.1f; // of the enemy's wait
constexpr char STAGE_PARTS_PROHIBITION[] = "stage_parts";

bool isAtClosest(const BikeEnemy& enemy)
{
    // Exact comparison of floats works because the clamp in updateEnemyDistance ends on
    // min_distance itself, not merely near it.
    const EnemyMaster& row = *enemy.getSrcEnemy();
    return row.getIsLongDistance() && enemy.getDistance() == row.getFbsEnemyMaster().min_distance();
}

}

void EnemyAhead::updateMapFlatMode()
{
    // Several branches of the decision return before the enemy is looked at; without this reset
    // they would leave the last frame's answer standing.
    flatForEnemyAction = false;
    ride.course.setFlatGroundMode(decideFlatMode());
}

// Whatever takes the player's eyes off the road gets a road without gaps.
bool EnemyAhead::decideFlatMode()
{
    auto* tutorial = TutorialManager::getInstance();
    if (tutorial->getEnableFlatMode())
        return true;
    // Read once and cleared, so the opening lesson pieces hold off flattening for a single
    // decision.
    if (tutorial->getWaitingFirstParts()) {
        tutorial->setWaitingFirstParts(false);
        return false;
    }

    const RideState state = ride.motion.getState();
    // With no HP left the road is flat. With the enemy beaten it is flat too, except during a
    // fever flight. Below this point an enemy is alive, which the later dereferences need.
    if (!ride.isInBattle())
        return ride.battle.getHp() <= 0 || state != RideState::FeverFlight;
    if (!ride.battle.getRecordingTime())
        return true;
    if (ride.battle.getFever() || state == RideState::FeverFlight)
        return false;
    if (state == RideState::Flight && ride.motion.getStateTime() > ride.behavior.getFlightTime())
        return true;

    // Stored as well as returned, because updateEnemyDistance needs this reason apart from the
    // others.
    flatForEnemyAction = isEnemyAboutToAct();
    const auto enemy = ride.battle.getCurrentEnemy();
    const bool isComingClose = isAtClosest(*enemy) || (changingEnemyMode && enemy->getSrcEnemy()->getIsLongDistance());
    return flatForEnemyAction || knockback.isBeingKnockedBack() || isComingClose || enemy->getAnimating();
}

bool EnemyAhead::isEnemyAboutToAct() const
{
    const auto enemy = ride.battle.getCurrentEnemy();
    if (enemy->isSlow() || !enemy->getCurrentSkill())
        return false;
    // During the time limit countdown the wait no longer matters: just an immediate skill flattens
    // the road.
    if (ride.battle.shouldShowTimeLimitCountDown())
        return enemy->getIsCurrentSkillImmediate();
    return enemy->getWait() < ABOUT_TO_ACT && ride.battle.getEnemyWaitCountOnRetry() <= 0
        && knockback.doesKnockbackStateAllowEnemySkill();
}

void EnemyAhead::addEnemyDistanceOffset(float distance, float seconds)
{
    // Offsets that overlap are merged: 6 over 2 seconds and 3 over 1 second become 9 over 3
    // seconds.
    enemyDistanceOffset.distance += distance;
    enemyDistanceOffset.time += seconds;
}

// A far enemy drifts by the difference between its speed and the bike's.
void EnemyAhead::updateEnemyDistance(float dt)
{
    const auto enemy = ride.battle.getCurrentEnemy();
    if (!enemy || !enemy->getSrcEnemy()->getIsLongDistance() || enemy->getDistance() == 0 || isAtClosest(*enemy))
        return;
    const RideState state = ride.motion.getState();
    // An acting enemy holds its distance once the road is flat; until then it keeps drifting.
    const bool isActing = (flatForEnemyAction || enemy->getIsExecutingSkill()) && ride.mapIsFlatten();
    const bool isTakingOff =
        state == RideState::Flight && ride.motion.getStateTime() <= ride.behavior.getFlightPrepareTime();
    if (changingEnemyMode || isActing || isTakingOff || state == RideState::SearchingForRecoveryPoint)
        return;

    float rate = isFlight(state) ? ride.behavior.getFlightSpeedMagnificationRate() : 1;
    if (state == RideState::MiniFlight)
        rate = flight.currentMiniFlightRate();
    const auto row = enemy->getSrcEnemy()->getFbsEnemyMaster();
    // Positive when the enemy is faster. An enemy at 600 and a bike at 500 with rate 1 and a dt of
    // 0.1 give 100 * 0.1 * 0.022 = 0.22.
    float change = (row.speed() - rate * ride.motion.speed) * dt * DISTANCE_PER_POINT;

    // The references change the stored offset. With 6 left over 2 seconds, a dt of 0.5 takes 1.5
    // and leaves 4.5 over 1.5 seconds, so the pace stays even. The last step is cut to the time
    // left and takes all that remains.
    if (auto& [offset, time] = enemyDistanceOffset; time > 0) {
        const float step = std::min(dt, time);
        const float share = offset * step / time;
        change += share;
        offset -= share;
        time -= step;
    }
    enemy->setDistance(std::min(std::max(enemy->getDistance() + change, row.min_distance()), row.max_distance()));
}

void EnemyAhead::startPlayingStageInsertionSound(const EnemySkillMaster& skill, int index)
{
    constexpr auto LOOP = BikeSoundController::STAGE_INSERTION;
    BikeSoundController& sounds = *ride.soundController;
    sounds.stopLoopEffect(LOOP, false);
    const std::string name = entryOf(skill.getSoundPathList(), index);
    // A skill without a sound name, or whose stream doesn't open, falls back on the controller's
    // sound for this loop.
    auto own = name.empty() ? nullptr : openStream(resolveSound(ride.token, name));
    sounds.playLoopEffect(LOOP, own ? std::move(own) : sounds.getSoundByLoopType(LOOP));
}

void EnemyAhead::hideStageInsertionEffectOnMapChange(const EnemySkillMaster& skill)
{
    // Any skill type records the part, so its sound and effect can be ended later; the prohibition
    // below is for STAGE_PARTS alone.
    if (const auto* first = ride.course.getFirstMapPartsInstance())
        ride.battle.setInsertedEnemyPart(first->getId());
    if (skill.getType() != EnemySkillType::STAGE_PARTS)
        return;
    ride.battle.addProhibitedSkillByType(STAGE_PARTS_PROHIBITION);
    ride.battle.setIsEnemySkillStageParts(true);
}

void EnemyAhead::checkStageInsertionEnd()
{
    const auto* first = ride.course.getFirstMapPartsInstance();
    const std::string& inserted = ride.battle.getInsertedEnemyPart();
    // Nothing ends while the recorded part is still the first one. A course without a first part
    // counts as having left it.
    if (inserted.empty() || (first && first->getId() == inserted))
        return;

    ride.soundController->stopLoopEffect(BikeSoundController::STAGE_INSERTION, true);
    ride.battle.setInsertedEnemyPart("");
    callIfSet(ride.events.onStageInsertionEffectFinished);
    ride.battle.removeProhibitedSkillByType(STAGE_PARTS_PROHIBITION);
    ride.battle.setIsEnemySkillStageParts(false);
    ride.battle.disableKnockBackDistanceOverride();
}

}
