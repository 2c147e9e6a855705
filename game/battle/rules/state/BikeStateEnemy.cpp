// Which enemy is fought, what happens to its HP, and when it acts.
#include "game/base/entryOf.h"
#include "game/battle/room/PhotonManager.h"
#include "game/battle/rules/BikeQuest.h"
#include "game/battle/rules/BikeScore.h"
#include "game/battle/rules/BikeState.h"
#include "game/battle/rules/enemy/BikeEnemy.h"
#include "game/battle/rules/state/battleLog.h"
#include "game/master/quests/QuestMaster.h"
#include "game/userdata/raids/raidScoreOf.h"

#include <cmath>

namespace korvan {

namespace {

using Enemy = BikeState::Enemy;

Enemy findEnemyOfBattle(const std::shared_ptr<BikeQuest>& quest, int battle)
{
    return quest ? entryOf(quest->getEnemies(), battle) : nullptr;
}

template <class Key>
Enemy findIn(const std::map<Key, Enemy>& enemies, const Key& key)
{
    const auto found = enemies.find(key);
    return found == enemies.end() ? nullptr : found->second;
}

int hpAfterDamage(const BikeEnemy& enemy, int damage)
{
    // Subtracted as doubles, so extreme values can't overflow. 500 damage on 300 HP leaves 0, not
    // -200.
    return std::max(saturatingInt(static_cast<double>(enemy.getHp()) - damage), 0);
}

void logHit(int damage)
{
    if (!battleLog::isOn())
        return;

    BikeLoggerManager::getInstance()->appendTempBikeLogData(BikeLogTag::ENEMY_HIT, std::to_string(damage));
    BikeLoggerManager::getInstance()->pushTempBikeLogData(BikeLogTag::ENEMY_HIT);
}

}

Enemy BikeState::getCurrentEnemy() const
{
    // The battle's listed enemy must exist even when a changed form or a phase takes its place, so
    // a battle number without an entry gives null in each case.
    Enemy listed = findEnemyOfBattle(quest, progress.battleCount);
    if (!listed)
        return nullptr;

    // A mode change takes precedence over HP phases and falls back on the listed enemy. A missing
    // phase has no such fallback and gives null.
    if (progress.isModeChangeEnemy) {
        Enemy changed = findIn(quest->getModeChangeEnemies(), progress.modeChangeEnemyId);
        return changed ? changed : listed;
    }
    return progress.isChangeHpPhaseEnemy ? findPhaseEnemy(progress.phaseNum) : listed;
}

Enemy BikeState::getNextEnemy() const
{
    return findEnemyOfBattle(quest, progress.battleCount + 1);
}

Enemy BikeState::findPhaseEnemy(int phaseNum) const
{
    return quest ? findIn(quest->getHpPhaseEnemies(), phaseNum) : nullptr;
}

bool BikeState::enemyIsAlive() const
{
    // While another phase is to come, the HP of all remaining phases counts, so the enemy is alive
    // even when the present phase stands at 0.
    if (existsNextHpPhase())
        return getEnemyPhaseTotalHp() > 0;

    const Enemy enemy = getCurrentEnemy();
    // The forced death overrules any HP left here, but only in a shared run.
    return enemy && enemy->getHp() > 0 && !(progress.isForceEnemyDead && isSharedRun());
}

bool BikeState::existsNextHpPhase() const
{
    // Phases count down, and 1 is the last. Finding a phase enemy proves that there is a quest, so
    // the order of these tests matters for the line below.
    return progress.phaseNum > 1 && findPhaseEnemy(progress.phaseNum - 1)
        && quest->getQuestMaster()->haveEnemyHpPhase(progress.battleCount);
}

int BikeState::getEnemyPhaseTotalHp() const
{
    if (!quest)
        return 0;

    double total = 0;
    for (const auto& [number, enemy] : quest->getHpPhaseEnemies()) {
        // Phases above the current number are behind the party. In phase 2 of 3, the HP of phases
        // 2 and 1 is added up.
        if (number >= 1 && number <= progress.phaseNum)
            total += enemy->getHp();
    }
    return saturatingInt(total);
}

int BikeState::getEnemyPhaseTotalHpScale() const
{
    if (!quest || quest->getEnemyPhaseTotalHp() == 0)
        return 0;

    // A share that only its rounding has lifted above a whole percent stays at that percent.
    const float share = static_cast<float>(getEnemyPhaseTotalHp()) / quest->getEnemyPhaseTotalHp();
    const float percent = share * 100;
    // A step of 2^-23 lower tells a true fraction from a rounding error. 50.5 percent keeps its
    // whole part and is rounded up to 51; a share just above 50 through rounding drops below it,
    // and rounding up gives 50.
    const float justBelow = (share - 0x1p-23f) * 100;
    return saturatingInt(std::ceil(std::floor(percent) == std::floor(justBelow) ? percent : justBelow));
}

void BikeState::updateEnemyByHpPhase()
{
    // Fetched before the phase number goes down, because getCurrentEnemy may depend on it.
    const Enemy previous = getCurrentEnemy();
    const Enemy next = findPhaseEnemy(progress.phaseNum - 1);
    if (!previous || !next)
        return;

    --progress.phaseNum;
    // Cleared first, so the new phase starts with the buffs of the previous one and no others.
    next->removeAllBuff();
    for (const auto& buff : previous->getBuffs())
        next->addBuff(buff);
    if (isRaidQuest())
        next->setDebuffHitCountMap(previous->getDebuffHitCountMap());
}

void BikeState::dealsDamageToEnemy(int damage, bool fromRemote, int phaseNum)
{
    // A remote hit can arrive for a phase that isn't the current one here. It changes that phase's
    // HP and nothing else: no score, no log entry and no death to share.
    if (progress.isChangeHpPhaseEnemy && fromRemote && phaseNum != progress.phaseNum) {
        if (const Enemy other = findPhaseEnemy(phaseNum))
            other->setHp(hpAfterDamage(*other, damage));
        return;
    }

    const Enemy enemy = getCurrentEnemy();
    // Hits after the death stop here, so the death isn't shared a second time.
    if (!enemy || enemy->getHp() < 1)
        return;

    const int before = enemy->getHp();
    const int after = hpAfterDamage(*enemy, damage);
    if (tally.bikeScore)
        tally.bikeScore->updateEnemyHp(static_cast<float>(before), static_cast<float>(after));
    // Scores the HP that was really lost: a hit of 500 on 300 HP counts as 300. Remote hits are
    // left out of this player's score.
    if (isRaidQuest() && !fromRemote && after < before)
        room.raidScore += raidScoreOf(before - after);
    enemy->setHp(after);
    logHit(damage);

    if (after < 1 && isSharedRun())
        shareEnemyDeath();
}

void BikeState::shareEnemyDeath()
{
    actionQueue.pushEnemyPoisonDeadAction();
    room.canNotContinueMultiplay = true;
    // With another phase to come, the death is that of the phase and the enemy as a whole must not
    // be forced dead.
    progress.isForceEnemyDead = !existsNextHpPhase();
    PhotonManager::getInstance()->sendEnemyDead(progress.battleCount, progress.phaseNum);
}

void BikeState::dealsHealToEnemy(int heal, int phaseNum)
{
    const bool isCurrent = !progress.isChangeHpPhaseEnemy || phaseNum == progress.phaseNum;
    const Enemy enemy = isCurrent ? getCurrentEnemy() : findPhaseEnemy(phaseNum);
    // Another phase is healed only if it has HP left, so a late heal can't revive it. The current
    // one is healed even from 0, and both stop at max HP.
    if (enemy && (isCurrent || enemy->getHp() > 0))
        enemy->setHp(std::min(saturatingInt(static_cast<double>(enemy->getHp()) + heal), enemy->getMaxHp()));
}

void BikeState::updateEnemyActionCount()
{
    // After a continue the enemy holds still for a while.
    clocks.enemyWaitCountOnRetry = std::max(clocks.enemyWaitCountOnRetry - 1, -1.f);
    // Starting from 3, two calls are skipped and the third goes on. The count then rests at -1.
    if (clocks.enemyWaitCountOnRetry > 0)
        return;

    const Enemy enemy = getCurrentEnemy();
    // The executing flag, set at the end of this method, keeps a second action from being queued
    // before the first is done.
    if (!enemy || enemy->getIsExecutingSkill() || enemy->getHp() < 1 || !enemyIsAlive() || vitals.hp <= 0)
        return;
    // During the final countdown the enemy starts nothing new, apart from an immediate skill.
    if (!enemy->getIsCurrentSkillImmediate() && shouldShowTimeLimitCountDown())
        return;

    // A flow that had no skill to give may have one at a lower HP.
    if (!enemy->getCurrentSkill())
        return enemy->updateEnemySkill(getTimeLimit(), clocks.totalPlayLimitTime, false);

    // The ratio is what one second takes off the wait: a wait of 3 is over after three calls at 1,
    // and after six at 0.5.
    enemy->setWait(std::max(enemy->getWait() - enemy->getSlowRatio(), 0.f));
    if (enemy->getWait() > 0)
        return;

    if (enemy->getIsCurrentSkillInterrupt())
        actionQueue.pushEnemyInterruption(enemy);
    else
        actionQueue.pushEnemyAttack(enemy);
    // Set as soon as the action is queued, not when it runs. Whatever drops the action must clear
    // this too, or the enemy won't act again.
    enemy->setIsExecutingSkill(true);
}

void BikeState::changeEnemySkillFlowToCloseMode()
{
    if (const Enemy enemy = getCurrentEnemy())
        enemy->changeSkillFlowToCloseMode();
    // Follows the change of flow, so that actions queued under the old flow are dropped and the
    // enemy is free to start on the new one.
    resetEnemyActionQueue();
    actionQueue.clearAllEnemyActions();
}

void BikeState::changeEnemySkillFlowToDistanceMode()
{
    if (const Enemy enemy = getCurrentEnemy())
        enemy->changeSkillFlowToDistanceMode();
    resetEnemyActionQueue();
    actionQueue.clearAllEnemyActions();
}

void BikeState::resetEnemyActionQueue()
{
    // Goes together with emptying the queue: if the flag stayed set without an action,
    // updateEnemyActionCount would return early each time.
    if (const Enemy enemy = getCurrentEnemy())
        enemy->setIsExecutingSkill(false);
    actionQueue.clearAllEnemyAttackActions();
}

}
