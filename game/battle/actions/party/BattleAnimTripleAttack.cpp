/*
 * Runs three sub-attacks side by side, each with its own delay and state, and passes them the time
 * of whichever step this attack is in. BULLET and TARGET last until all three are past them.
 * Damage is gathered into one report, sent once the last hit has landed.
 */
#include "game/battle/actions/party/BattleAnimTripleAttack.h"

#include "game/battle/hud/BikeEnemyLayer.h"
#include "game/battle/rules/BikeState.h"

namespace korvan {

using enum BattleAnimState;

BattleAnimTripleAttack::BattleAnimTripleAttack(AssetToken token, const BattleAnimRendererArgs& args)
    : BattleAnimUnitBase(std::move(token), args)
{
    for (size_t index = 0; index < hits.size(); ++index)
        hits[index] = engine::make<BattleAnimTripleSubAttack>(assetToken, args, index);
}

bool BattleAnimTripleAttack::updateSubject(float seconds)
{
    updateHits(seconds, SUBJECT);
    return false;
}

bool BattleAnimTripleAttack::updateBullet(float seconds)
{
    return updateHits(seconds, BULLET);
}

bool BattleAnimTripleAttack::updateTarget(float seconds)
{
    if (!BikeState::getInstance()->getCurrentEnemy())
        return false;

    const bool goesOn = updateHits(seconds, TARGET);
    for (const auto& hit : hits)
        flinchAt(*hit);
    if (hits.back()->hasLanded() && !std::exchange(isDamageSent, true))
        sendReport();
    return goesOn;
}

bool BattleAnimTripleAttack::updateHits(float seconds, BattleAnimState through)
{
    for (const auto& hit : hits) {
        // Only what this update added is counted: a hit that goes from 0 to 300 adds 300 once, and
        // 0 on later updates.
        const int damageBefore = hit->getDamage();
        hit->updateState(seconds);
        addToReport(hit->getDamage() - damageBefore);
    }
    return std::ranges::any_of(hits, [through](const auto& hit) { return hit->getCurrentState() <= through; });
}

// The first hit that gets past the shield knocks the enemy back.
void BattleAnimTripleAttack::flinchAt(BattleAnimTripleSubAttack& hit)
{
    if (isKnockBackStarted || hit.getCurrentState() != TARGET || !hit.hasLanded() || hit.isMissed()
        || isEnemyLongDistance())
        return;

    if (!std::exchange(isEnemyDamageShown, true))
        enemyLayer->playEnemyDamagedAnimation();
    // A shielded hit makes the enemy flinch but not move, which leaves the knock-back open to a
    // later hit.
    if (!hit.isShielded()) {
        hit.playKnockbackAnim();
        isKnockBackStarted = true;
    }
}

}
