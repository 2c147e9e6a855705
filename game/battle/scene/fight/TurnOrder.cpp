/*
 * Picks what happens next in a fight from the shared run: an action from the battle's queue, a
 * check of the enemy's distance or, when one side is down, the way to defeat or victory. The
 * animations themselves are left to the action player, which also tells whether the ride or the
 * enemy's count must rest. An enemy's attack may be put off over many frames; it then stays the
 * next playable action and is tested again from the start, while the battle keeps the time waited
 * so far.
 */
#include "game/battle/scene/fight/TurnOrder.h"

#include "game/battle/hud/BikeEnemyLayer.h"
#include "game/battle/hud/BikeHudLayer.h"
#include "game/battle/ride/BikeActionController.h"
#include "game/battle/room/PhotonManager.h"
#include "game/battle/rules/BikeQuest.h"
#include "game/battle/rules/BikeState.h"
#include "game/battle/rules/actions/BikeBattleAction.h"
#include "game/battle/rules/enemy/BikeEnemy.h"
#include "game/battle/rules/party/SoulGaugeController.h"
#include "game/battle/scene/BattleRun.h"
#include "game/battle/scene/end/Defeat.h"
#include "game/battle/scene/fight/ActionPlayer.h"
#include "game/battle/scene/fight/EnemyDistance.h"
#include "game/battle/scene/run/RideEvents.h"
#include "game/battle/stages/BikeActionLayer.h"

namespace korvan {

namespace {

using enum BattleActionType;
using enum BikeSceneState;

constexpr float LONGEST_WAIT_FOR_OTHERS = 4;

}

void TurnOrder::updateIdleState()
{
    if (run.battle.getHp() <= 0 || !run.battle.enemyIsAlive())
        return updateDecidedBattle();

    // The rules go first, and the conditions below see their result: a player who falls in this
    // step gets no new action, and the next idle step takes the decided branch.
    updateBikeState();
    if (run.state == Idle && run.battle.getHp() > 0 && !playNextAction())
        distance.checkEnemyMode();
}

void TurnOrder::updateDecidedBattle()
{
    // A fallen player leaves this block only when the defeat is already shown in the room. The
    // rest of the method then serves as the spectator's view of the fight.
    if (run.battle.getHp() <= 0) {
        if (run.quest->isMultiplay() && run.battle.enemyIsAlive())
            run.battle.updateRecordingTimerFromLoseMultiplay(run.realStep);
        if (!defeat.getIsShownInRoom()) {
            if (!events.getIsRideStopped())
                defeat.showLoseDialog(false);
            return;
        }
    }

    const ActionPlayer::Action next = run.battle.getActionQueue().getNextPlayableAction();
    // A queued death is played before the enemy's life is asked about, so it needs no win check of
    // its own.
    if (next && next->getActionType() == ENEMY_POISON_DEAD)
        return actions.playPoisonDeadAnimation(next);
    if (run.battle.enemyIsAlive())
        return;
    // The other players have beaten the raid's boss.
    if (run.quest->isRaid() && run.layers.enemy->getEnemySprite())
        return actions.playPoisonDeadAnimation(BikeBattleAction::createEnemyPoisonDead(run.battle.getCurrentEnemy()));

    if (defeat.getIsShownInRoom()) {
        run.battle.setIsForceEnableStampButton(false);
        run.battle.setCanNotContinueMultiplay(true); // a boss's last phase may have ended before it was seen here
        if (run.battle.isClear())
            run.layers.action->runMiruSummonFlyingDownAction();
    }
    run.enter(WinBeforeAnimation);
}

// True when an action has begun, or is waited for.
bool TurnOrder::playNextAction()
{
    const ActionPlayer::Action action = run.battle.getActionQueue().getNextPlayableAction();
    if (!action)
        return false;

    switch (action->getActionType()) {
    case ENEMY_ATTACK:
        // A refusal returns false, so the idle step may still check the enemy's distance in this
        // frame. Waiting for the room below returns true and rules that out.
        if (!prepareEnemyAction(*action))
            return false;
        if (run.quest->isMultiplay() && waitForOtherPlayers())
            return true;
        [[fallthrough]];
    case ENEMY_COUNTER_ATTACK:
        actions.playEnemyAnimation(action);
        run.battle.setCombo(0);
        run.layers.hud->hideCombo();
        break;
    case ENEMY_POISON_DEAD: actions.playPoisonDeadAnimation(action); break;
    default: actions.playUnitAnimation(action);
    }
    return true;
}

// An enemy waits for flat road and for a fever that is due, unless its action can't wait; and always for the landing.
// True once it may act.
bool TurnOrder::prepareEnemyAction(BikeBattleAction& action) const
{
    const auto enemy = run.battle.getCurrentEnemy();
    const bool isImmediate = enemy->getIsCurrentSkillImmediate();
    // Speeds up an immediate skill at a change of phase, except when the phase number equals the
    // count of phases: with three phases, at 1 and 2 but not at 3. The mark is set even if the
    // action is then refused below.
    if (run.battle.getIsChangeHpPhaseEnemy() && isImmediate
        && run.battle.getPhaseNum() != std::ssize(run.quest->getHpPhaseEnemies()))
        action.setIsSpeedUp(true);

    const bool isUrgent = enemy->getIsCurrentSkillInterrupt() || action.getIsChangeHpPhase();
    const bool isRoadReady = run.ride->mapIsFlatten() && (isImmediate || !run.ride->isFeverDue());
    // An urgent action does without the flat road and the fever check, but not without the
    // knockback state or the landing that follows.
    if (!run.ride->doesKnockbackStateAllowEnemySkill() || !(isUrgent || isRoadReady))
        return false;

    if (run.ride->getRideState() == RideState::OnGround)
        return true;
    if (run.quest->isMultiplay())
        run.battle.setWaitingEnemyAttackTime(run.battle.getWaitingEnemyAttackTime() + run.step);
    return false;
}

// In a room the enemy strikes all players at about the same time.
bool TurnOrder::waitForOtherPlayers()
{
    auto* room = PhotonManager::getInstance();
    const bool areAllWaiting = std::ranges::all_of(room->getRemotePlayers(), &PhotonRemotePlayer::isWaitingEnemyAttack);
    const float waited = run.battle.getWaitingEnemyAttackTime() + run.step;
    const bool waits = !areAllWaiting && waited < LONGEST_WAIT_FOR_OTHERS;
    run.battle.setIsWaitingEnemyAttack(waits);
    // Reset as soon as the wait ends, by readiness or by time, so the next attack counts from 0
    // again.
    run.battle.setWaitingEnemyAttackTime(waits ? waited : 0);
    // Sent only when every remote player is waiting; a wait that runs out ends without this
    // message.
    if (areAllWaiting)
        room->sendEndWaitingEnemyAttack();
    return waits;
}

void TurnOrder::updateAnimationUnit()
{
    if (run.battle.enemyIsAlive() && run.battle.getHp() > 0)
        updateBikeState();
}

void TurnOrder::updateBikeState()
{
    if (actions.isRideHeld())
        return;
    // The real step goes along with the scaled one, and the last argument stops the enemy's count
    // while an animation asks for it.
    run.battle.updateBikeState(run.step, run.realStep, !actions.isEnemyCountPaused());
    if (run.battle.getSoulGaugeState() == SoulGaugeState::TRANSFORMED)
        run.soulGauge->update(run.step);
}

}
