/*
 * Moves a boss between fighting near and fighting from afar, where a distance of 0 means near.
 * checkEnemyMode starts a change, which sets the new distance and skill flow and then reloads
 * stage, music and auras in afterChange. A jump away passes through updateJumpUp before
 * updateChange returns the scene to Idle. The shadow runs on a clock of its own, which is empty
 * while there is none.
 */
#include "game/battle/scene/fight/EnemyDistance.h"

#include "game/battle/hud/BikeEnemyLayer.h"
#include "game/battle/hud/BikeUnitLayer.h"
#include "game/battle/ride/BikeActionController.h"
#include "game/battle/rules/BikeState.h"
#include "game/battle/rules/enemy/BikeEnemy.h"
#include "game/battle/scene/BattleRun.h"
#include "game/battle/scene/run/battleMusic.h"
#include "game/battle/stages/BikeActionLayer.h"
#include "game/battle/stages/BikeBackgroundLayer.h"
#include "game/master/enemies/EnemyMaster.h"
#include "game/platform/sound/playEffect.h"

#include <cmath>

namespace korvan {

namespace {

using enum BikeSceneState;

// The shadow of a boss that lands: it falls quickly and lifts slowly, on the leader a little later than on the road.
constexpr float SHADOW_FALL_SECONDS = 8 / 30.f;
constexpr float SHADOW_SECONDS = 73 / 30.f;
constexpr float LEADER_SHADOW_DELAY = 0.1f;

// Depth rises from 0 to 1 during the fall and sinks back to 0 at SHADOW_SECONDS, whatever the
// delay. The clamp keeps the colour white before and after. At 0.1 seconds the road, with darkest
// 64, has a depth of 0.375 and a grey of 183, while the leader is still at 255.
engine::Color shadowAt(float time, float delay, float darkest)
{
    const float fallen = delay + SHADOW_FALL_SECONDS;
    const float depth =
        time < fallen ? (time - delay) / SHADOW_FALL_SECONDS : (SHADOW_SECONDS - time) / (SHADOW_SECONDS - fallen);
    const auto grey = static_cast<uint8_t>(std::lerp(255.f, darkest, std::clamp(depth, 0.f, 1.f)));
    return { grey, grey, grey };
}

}

void EnemyDistance::knockBack()
{
    const auto distance = static_cast<float>(run.battle.getCurrentKnockBackDistance());
    // Even a short knock-back lasts a full second.
    const float seconds = std::max(1.f, distance / EnemyAhead::DISTANCE_PER_POINT / Knockback::SPEED);
    run.ride->beginKnockback(seconds);
    // A far boss is pushed further away at once. For a near one the distance is kept until
    // changeToDistanceMode uses it.
    if (run.battle.getCurrentEnemy()->getDistance() > 0)
        run.ride->addEnemyDistanceOffset(distance, seconds);
    else
        knockedBack = distance;
    run.layers.background->prepareDistanceMode();
}

void EnemyDistance::checkEnemyMode()
{
    const auto enemy = run.battle.getCurrentEnemy();
    if (!enemy->getSrcEnemy()->getIsLongDistance())
        return;
    if (enemy->getDistance() == 0) {
        if (run.ride->isBeingKnockedBack())
            changeToDistanceMode();
    } else if (enemy->getDistance() == enemy->getSrcEnemy()->getFbsEnemyMaster().min_distance()
        && run.ride->mapIsFlatten()) {
        // While the map isn't flat nothing begins, and a later call tries again.
        changeToCloseMode();
    }
}

void EnemyDistance::changeToCloseMode()
{
    run.enter(ChangingToCloseMode);
    run.layers.enemy->changeToCloseMode([this] { shadowTime = 0; });
    run.battle.getCurrentEnemy()->setDistance(0);
    playEffect(run.token, Resources::Sound::BigbossChangemode);
    run.battle.changeEnemySkillFlowToCloseMode();
    afterChange();
}

void EnemyDistance::changeToDistanceMode()
{
    run.enter(ChangingToDistanceMode_JumpUp);
    run.layers.enemy->jumpUpForDistanceMode();
    const auto enemy = run.battle.getCurrentEnemy();
    const float least = enemy->getSrcEnemy()->getFbsEnemyMaster().return_distance();
    // The boss lands at least at its return distance: with 300, a knock-back of 120 gives 300 and
    // one of 450 gives 450. The stored value is cleared, so it counts once.
    enemy->setDistance(std::max(least, std::exchange(knockedBack, 0.f)));
    run.battle.changeEnemySkillFlowToDistanceMode();
    afterChange();
}

void EnemyDistance::afterChange()
{
    run.ride->setChangingEnemyMode(true);
    run.ride->loadBattleStage(run.battle.getBattleCount());
    playBattleBgm(run);
    run.layers.enemy->showAurasOf(*run.battle.getCurrentEnemy());
}

void EnemyDistance::updateJumpUp()
{
    if (run.ride->isBeingKnockedBack() || run.layers.enemy->isChangingMode())
        return;
    run.layers.enemy->moveDownForDistanceMode();
    run.layers.background->finishPreparingDistanceMode();
    run.enter(ChangingToDistanceMode_MoveDown);
}

void EnemyDistance::updateChange()
{
    if (run.layers.enemy->isChangingMode())
        return;
    run.ride->setChangingEnemyMode(false);
    run.enter(Idle);
}

void EnemyDistance::updateShadow()
{
    if (!shadowTime)
        return;
    const float time = *shadowTime += run.step;
    run.layers.action->setStageColor(shadowAt(time, 0, 64));
    run.layers.unit->setLeaderUnitColor(shadowAt(time, LEADER_SHADOW_DELAY, 102));
    // Reset only after the colours were set, so the last ones are white again.
    if (time >= SHADOW_SECONDS)
        shadowTime.reset();
}

}
