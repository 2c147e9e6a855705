// How a run moves on with time.
#include "game/battle/rules/BikeState.h"
#include "game/battle/rules/buffs/BikeBuff.h"
#include "game/battle/rules/buffs/BikeFieldBuff.h"
#include "game/battle/rules/enemy/BikeEnemy.h"
#include "game/battle/rules/state/battleLog.h"

namespace korvan {

namespace {

constexpr float COUNT_DOWN_SECONDS = 10;

// At most one second passes in a frame; the rest carries over.
bool takeSecond(float& timer)
{
    // Exactly 1 still waits. A timer at 2.6 gives one second now, keeps 1.6 and gives the next one
    // in the following frame.
    if (timer <= 1)
        return false;

    timer -= 1;
    return true;
}

void age(const BikeBuffs& buffs, float seconds)
{
    for (const auto& buff : buffs)
        buff->update(seconds);
}

}

void BikeState::updateBikeState(float seconds, float playSeconds, bool enemyMayAct)
{
    // The player can do nothing before a first strike, so that time isn't held against them.
    const Enemy enemy = getCurrentEnemy();
    if (!enemy || !enemy->getIsCurrentSkillImmediate()) {
        updateRecordingTimerFromLoseMultiplay(playSeconds);
        clocks.totalPlayLimitTime += playSeconds;
    }
    // Comes after the play time has advanced, so the display includes this frame.
    updateRemainingTime();

    updateEffects(seconds);
    if (enemy && !enemy->getAnimating())
        age(enemy->getBuffs(), seconds);

    clocks.buffSecondTimer += seconds;
    clocks.enemySecondTimer += seconds;
    // Effects have aged and expired by now, so the work of the second sees only what is still in
    // force.
    if (takeSecond(clocks.buffSecondTimer)) {
        updateBuffsBySecond();
        updateLeaderSkill();
        updateAbility();
    }
    // The second is taken before the permission is tested. The other way round, seconds would pile
    // up while the enemy may not act and then be spent frame after frame.
    if (takeSecond(clocks.enemySecondTimer) && enemyMayAct)
        updateEnemyActionCount();
}

void BikeState::updateRemainingTime()
{
    const int limit = getTimeLimit();
    if (limit == 0)
        return;

    // With a limit of 90 and 24.5 seconds played, 6550 hundredths are left: 1 minute, 5 seconds
    // and 50. Overtime is held at 0.
    const int hundredths = std::max(saturatingInt((limit - clocks.totalPlayLimitTime) * 100), 0);
    clocks.totalRemainMinutes = hundredths / 6000;
    clocks.totalRemainSeconds = hundredths / 100 % 60;
    clocks.totalRemainCentiSeconds = hundredths % 100;
}

void BikeState::updateEffects(float seconds)
{
    effects.sphereChange.seconds -= seconds;
    // Also resets the count when no change is running, so it doesn't sink further with each frame.
    if (effects.sphereChange.seconds <= 0)
        effects.sphereChange = {};

    if (effects.fieldBuff) {
        effects.fieldBuff->update(seconds);
        // The exchange empties the field and keeps the old one alive until it has been logged.
        if (effects.fieldBuff->hasExpired())
            battleLog::write(BikeLogTag::BUFF_END, *std::exchange(effects.fieldBuff, nullptr));
    }

    age(effects.buffs, seconds);
    clearExpiredBikeBuffs();
}

void BikeState::updateRecordingTimerFromLoseMultiplay(float seconds)
{
    if (clocks.recordingTime)
        clocks.totalPlayTime += seconds;
}

// The boss is everybody's, so what is on it doesn't pause with one player.
void BikeState::updateBikeStateRaidPause(float seconds)
{
    const Enemy enemy = getCurrentEnemy();
    if (enemy)
        age(enemy->getBuffs(), seconds);

    clocks.buffSecondTimer += seconds;
    // Uses the same timer as the normal update, so a part of a second carries over between the
    // two. The second is used up even without an enemy.
    if (takeSecond(clocks.buffSecondTimer) && enemy)
        enemy->updateBuffBySecond();
}

bool BikeState::isCountingDown(int timeLimit, float playedSeconds)
{
    // With a limit of 60 this turns true just after 50 seconds; a limit of 0 means there is none.
    return timeLimit != 0 && timeLimit - playedSeconds < COUNT_DOWN_SECONDS;
}

}
