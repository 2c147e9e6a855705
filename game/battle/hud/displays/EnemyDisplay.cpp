/*
 * Follows the current enemy by comparing its state with what was last drawn, and redraws only on a
 * difference. A change of HP moves the bar, plays a streak over the lost part and, at death,
 * schedules the dismissal. The ghost bar takes its value from the opponent's lap times instead.
 * Bars, streaks and the delayed dismissal are stepped by update, so nothing here moves unless it
 * is called each frame.
 */
#include "game/battle/hud/displays/EnemyDisplay.h"

#include "engine/actions/Actions.h"
#include "game/base/Random.h"
#include "game/base/saturatingInt.h"
#include "game/battle/hud/BikeBattleAnimation.h"
#include "game/battle/hud/BikeFaceNode.h"
#include "game/battle/rules/BikeState.h"
#include "game/battle/rules/enemy/BikeEnemy.h"
#include "game/master/enemies/EnemyMaster.h"
#include "game/ui/widgets/ProgressBarNode.h"

namespace korvan {

using namespace engine;

namespace {

constexpr float GLIDE_SECONDS = BikeBattleAnimation::DAMAGE_EFFECT_GAUGE_INTERVAL_DURATION;
constexpr float DISMISS_DELAY = 3;
constexpr float DISTANCE_DIGIT_SECONDS = 0.3f;

// How much HP the enemy of this battle had left at that time of the opponent's run, taking the damage as even.
// Nothing once they had beaten it, and when their laps don't tell.
std::optional<float> findGhostPercent(const std::vector<int>& laps, int battle, float time)
{
    // Laps are running totals, each the time at which a battle ended. With laps 40 and 100, battle
    // 1 at time 70 gives (100 - 70) / 60, which is 50%; at time 30 it gives 100 and at time 100
    // nothing.
    if (battle >= std::ssize(laps))
        return std::nullopt;
    const auto start = static_cast<float>(battle > 0 ? laps[battle - 1] : 0);
    const auto end = static_cast<float>(laps[battle]);
    if (battle > 0 && time <= start)
        return 100;
    // Also keeps the division below from a lap of no length.
    if (end <= start || time >= end)
        return std::nullopt;
    return std::min((end - time) / (end - start), 1.f) * 100;
}

}

// The buff row is built with the member token, so token has to stay declared before buffRow.
EnemyDisplay::EnemyDisplay(CentrePanel& centrePanel)
    : token(centrePanel.token)
    , panel(centrePanel.enemy)
    , isMulti(centrePanel.isMulti)
    , buffRow(token, centrePanel.root,
          centrePanel.isDuel ? std::span<const int>(centre::DUEL_BUFF_SLOTS) : centre::ENEMY_BUFF_SLOTS)
{
    // update steps the bars itself through stepBars.
    panel.unschedule();
}

void EnemyDisplay::showEnemyBars()
{
    const BikeState& state = *BikeState::getInstance();
    if (!state.enemyIsAlive())
        return panel.removeFace();
    panel.show();
    if (ProgressBarNode* ghost = panel.getGhostBar()) {
        updateGhostEnemyHpBar(0);
        ghost->setValue(ghostScale); // a glide from the last enemy's would look as if this one healed
    }
    // With the metres forgotten, a far enemy's name is drawn at once, even at the same distance as
    // the last one's.
    distance = {};
    updateEnemyDistance(*state.getCurrentEnemy(), 0);
}

void EnemyDisplay::dismissEnemyBars()
{
    panel.hide();
    buffRow.reset();
}

void EnemyDisplay::setDismissEnemyBarsAction()
{
    // The next enemy may have come up during the delay, and its bars must stay.
    dismissals.registerAction(panel.getBar(), actions::after(DISMISS_DELAY, [this] {
        if (!BikeState::getInstance()->enemyIsAlive())
            dismissEnemyBars();
    }));
}

void EnemyDisplay::update(float seconds, bool blinkPhase)
{
    // These go on without an enemy too, so that glides, streaks and a pending dismissal finish
    // after it is gone.
    dismissals.update(seconds);
    panel.stepBars(seconds);
    streaks.step(seconds);
    if (BikeFaceNode* face = panel.getFace())
        face->updateFaceNode(seconds, blinkPhase);

    const auto enemy = BikeState::getInstance()->getCurrentEnemy();
    if (!enemy)
        return;
    if (enemy->getHp() != currentEnemyHp && immediateUpdateEnemyHp)
        updateEnemyHpBar(*enemy);
    if (panel.getGhostBar())
        updateGhostEnemyHpBar(seconds);
    if (panel.isShown()) {
        updateDebuffIcons(*enemy, seconds);
        updateEnemyDistance(*enemy, seconds);
    }
}

void EnemyDisplay::updateEnemyHpBar(const BikeEnemy& enemy)
{
    const BikeState& state = *BikeState::getInstance();
    if (state.getIsChangeHpPhaseEnemy())
        panel.showPhaseTotal();

    // The old HP is kept as the start of the streak.
    const int oldHp = std::exchange(currentEnemyHp, enemy.getHp());
    if (ProgressBarNode* bar = panel.getActiveBar()) {
        bar->setValue(state.calcEnemyHpBarValue(bar->getContentSize().width), GLIDE_SECONDS);
        // At a maximum of 200, a fall from 150 to 100 HP plays the streak from 75 to 50 percent.
        // The lower bound of 1 prevents a division by zero.
        const float percentPerPoint = 100.f / static_cast<float>(std::max(enemy.getMaxHp(), 1));
        if (bar->isVisible()) {
            streaks.play(token, *bar, static_cast<float>(oldHp) * percentPerPoint,
                static_cast<float>(currentEnemyHp) * percentPerPoint,
                bar == panel.getBar() ? Resources::QAV::HpDamage : Resources::QAV::HpDamageWhite);
        }
    }
    // Reached only when the HP has changed, so a dead enemy doesn't schedule a dismissal each
    // frame.
    if (!isWaitDismissEnemyBars && (currentEnemyHp <= 0 || isKilledByRoom()))
        setDismissEnemyBarsAction();
}

void EnemyDisplay::updateGhostEnemyHpBar(float seconds)
{
    const BikeState& state = *BikeState::getInstance();
    if (!state.getRecordingTime())
        return;
    const auto percent =
        findGhostPercent(state.getDeathPartyLapTimes(), state.getBattleCount(), state.getTotalPlayTime() + seconds);
    // With no percentage the bar and ghostScale keep their last value.
    if (percent)
        panel.getGhostBar()->setValue(ghostScale = *percent, GLIDE_SECONDS);
}

void EnemyDisplay::updateEnemyDistance(const BikeEnemy& enemy, float seconds)
{
    if (!enemy.getSrcEnemy()->getIsLongDistance())
        return;
    if (enemy.getDistance() == 0) {
        // The exchange makes the plain name return once, on arrival, and not on each frame after
        // it.
        if (std::exchange(distance.metres, std::nullopt))
            panel.showName(enemy);
        return;
    }

    const int metres = saturatingInt(enemy.getDistance());
    distance.secondsToNextDigit -= seconds;
    // Redraws at a new whole metre, or when the digit has stood for its 0.3 seconds. On the first
    // call metres is empty and so never equal.
    if (distance.metres == metres && distance.secondsToNextDigit >= 0)
        return;
    distance = { metres, Random::getInstance()->getRandomInt(0, 9), DISTANCE_DIGIT_SECONDS };
    panel.showName(enemy, distance.digit);
}

void EnemyDisplay::updateDebuffIcons(const BikeEnemy& enemy, float seconds)
{
    // The icons of a dead enemy stand still until the bars are dismissed.
    if (enemy.getHp() < 1 || isKilledByRoom())
        return;
    if (BikeState& state = *BikeState::getInstance(); state.getShouldSyncDebuffAfterReconnect()) {
        // Buffs that ended during the break are dropped first, so that the update below finds none
        // lost and plays no puffs for them.
        buffRow.dropAllBut(enemy.getBuffs());
        state.setShouldSyncDebuffAfterReconnect(false);
    }
    buffRow.updateDebuffIcons(enemy.getBuffs(), seconds);
}

// In multiplayer the enemy can be declared dead while its HP here is still above 0.
bool EnemyDisplay::isKilledByRoom() const
{
    return isMulti && BikeState::getInstance()->getIsForceEnemyDead();
}

}
