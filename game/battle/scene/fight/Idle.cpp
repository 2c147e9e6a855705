/*
 * Moves a battle on while no action plays. Each idle step advances the battle's rules and then
 * starts the next queued action or, if none starts, has the distance to the enemy checked. Once
 * either side is down, the step leads to the outcome instead: the lose dialog, a death animation
 * or the win. An enemy's attack passes two gates before it plays, first the road and the landing,
 * then the other players of a room, and both count on one waiting time kept in the battle. The
 * rules also advance under a unit's animation, unless the action that plays holds the ride.
 */
#include "game/battle/scene/BikeScene.h"

#include "game/battle/actions/BattleAnimRenderer.h"
#include "game/battle/hud/BikeEnemyLayer.h"
#include "game/battle/hud/BikeHudLayer.h"
#include "game/battle/hud/BikeUnitLayer.h"
#include "game/battle/ride/BikeActionController.h"
#include "game/battle/room/PhotonManager.h"
#include "game/battle/rules/BikeQuest.h"
#include "game/battle/rules/BikeState.h"
#include "game/battle/rules/actions/BikeBattleAction.h"
#include "game/battle/rules/enemy/BikeEnemy.h"
#include "game/battle/rules/party/SoulGaugeController.h"
#include "game/battle/stages/BikeActionLayer.h"
#include "game/battle/stages/BikeBackgroundLayer.h"
#include "game/master/enemies/EnemyMaster.h"
#include "game/platform/sound/playEffect.h"

#include <cmath>

namespace korvan {

namespace {

using enum BattleActionType;
using enum BikeSceneState;

constexpr float LONGEST_WAIT_FOR_OTHERS = 4;

}

void BikeScene::updateIdleState()
{
    if (battle.getHp() <= 0 || !battle.enemyIsAlive())
        return updateDecidedBattle();

    updateBikeState();
    // State and hit points are read anew after the step above, so a change made there keeps an
    // action from starting in the same frame.
    if (sceneState == Idle && battle.getHp() > 0 && !playNextAction())
        distance.checkEnemyMode();
}

void BikeScene::updateDecidedBattle()
{
    if (battle.getHp() <= 0) {
        if (quest->isMultiplay() && battle.enemyIsAlive())
            battle.updateRecordingTimerFromLoseMultiplay(realStep);
        // A player who has fallen but stays in the room goes on below and watches the battle's
        // end. Anyone else gets the lose dialog, though not before the ride has stopped; until
        // then this is asked again in every frame.
        if (!defeat.getIsShownInRoom())
            return events.getIsRideStopped() ? void() : defeat.showLoseDialog(false);
    }

    const Action next = battle.getActionQueue().getNextPlayableAction();
    if (next && next->getActionType() == ENEMY_POISON_DEAD)
        return playPoisonDeadAnimation(next);
    // Reached with a living enemy only by a fallen player who watches: nothing is left to do but
    // wait for the others.
    if (battle.enemyIsAlive())
        return;
    // The other players have beaten the raid's boss.
    if (quest->isRaid() && layers.enemy->getEnemySprite())
        return playPoisonDeadAnimation(BikeBattleAction::createEnemyPoisonDead(battle.getCurrentEnemy()));

    if (defeat.getIsShownInRoom()) {
        battle.setIsForceEnableStampButton(false);
        if (battle.isClear())
            layers.action->runMiruSummonFlyingDownAction();
    }
    isResumedInBattle = false;
    enter(WinBeforeAnimation);
}

// True when an action has begun, or is waited for.
bool BikeScene::playNextAction()
{
    const Action action = battle.getActionQueue().getNextPlayableAction();
    if (!action)
        return false;

    switch (action->getActionType()) {
    case ENEMY_ATTACK:
        if (!mayEnemyAct(*action))
            return false;
        if (quest->isMultiplay() && waitsForOtherPlayers())
            return true;
        // A counter attack enters below and so skips both gates.
        [[fallthrough]];
    case ENEMY_COUNTER_ATTACK:
        playEnemyAnimation(action);
        battle.setCombo(0);
        layers.hud->hideCombo();
        break;
    case ENEMY_POISON_DEAD: playPoisonDeadAnimation(action); break;
    default: playUnitAnimation(action);
    }
    return true;
}

// An enemy waits for flat road and for a fever that is due, unless its action can't wait; and always for the landing.
bool BikeScene::mayEnemyAct(BikeBattleAction& action) const
{
    const auto enemy = battle.getCurrentEnemy();
    const bool isImmediate = enemy->getIsCurrentSkillImmediate();
    if (battle.getIsChangeHpPhaseEnemy() && isImmediate
        && battle.getPhaseNum() != std::ssize(quest->getHpPhaseEnemies()))
        action.setIsSpeedUp(true);

    const bool isUrgent = enemy->getIsCurrentSkillInterrupt() || action.getIsChangeHpPhase();
    const bool isRoadReady = actionController->mapIsFlatten() && (isImmediate || !actionController->isFeverDue());
    if (!actionController->doesKnockbackStateAllowEnemySkill() || !(isUrgent || isRoadReady))
        return false;

    if (actionController->getRideState() == RideState::OnGround)
        return true;
    // Time in the air counts towards the wait for the others: after 1.5 seconds here,
    // waitsForOtherPlayers has at most 2.5 left of its 4.
    if (quest->isMultiplay())
        battle.setWaitingEnemyAttackTime(battle.getWaitingEnemyAttackTime() + step);
    return false;
}

// In a room the enemy strikes all players at about the same time.
bool BikeScene::waitsForOtherPlayers()
{
    auto* room = PhotonManager::getInstance();
    const bool areAllWaiting = std::ranges::all_of(room->getRemotePlayers(), &PhotonRemotePlayer::isWaitingEnemyAttack);
    const float waited = battle.getWaitingEnemyAttackTime() + step;
    // With 3.99 seconds waited and a step of 0.02, 4.01 is no longer below 4, so the enemy strikes
    // although someone isn't ready. Without remote players all_of is true, and there is no wait at
    // all.
    const bool waits = !areAllWaiting && waited < LONGEST_WAIT_FOR_OTHERS;
    battle.setIsWaitingEnemyAttack(waits);
    battle.setWaitingEnemyAttackTime(waits ? waited : 0);
    if (areAllWaiting)
        room->sendEndWaitingEnemyAttack();
    return waits;
}

void BikeScene::updateAnimationUnit()
{
    if (battle.enemyIsAlive() && battle.getHp() > 0)
        updateBikeState();
}

void BikeScene::updateBikeState()
{
    if (isRideHeldByAction())
        return;
    battle.updateBikeState(step, realStep, !playing.renderer || !playing.renderer->isEnemyCountPaused());
    if (battle.getSoulGaugeState() == SoulGaugeState::TRANSFORMED)
        soulGaugeController->update(step);
}

bool BikeScene::isRideHeldByAction() const
{
    return isAnotherBattleSkillQueued() || (playing.renderer && playing.renderer->isRidePaused());
}

// True only while a unit's action or an enemy's counter attack plays, a special skill is still
// queued and the enemy has hit points left. The ride then stands still between the skills.
bool BikeScene::isAnotherBattleSkillQueued() const
{
    if (!playing.action || (playing.action->getSubjectEnemy() && !playing.action->getIsCounterAttack()))
        return false;
    const auto enemy = battle.getCurrentEnemy();
    return enemy && enemy->getHp() > 0 && !(quest->isMultiplay() && battle.getIsForceEnemyDead())
        && battle.getActionQueue().hasSpecialSkillActionRemaining();
}

}
