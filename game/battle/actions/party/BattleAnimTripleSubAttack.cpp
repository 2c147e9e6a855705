/*
 * Steps one hit through its own states, driven by the triple attack. An update handles a single
 * state, so a change takes effect on the next one. The index picks delay, scale and path from the
 * triple attack's lists.
 */
#include "game/battle/actions/party/BattleAnimTripleSubAttack.h"

#include "game/battle/actions/party/BattleAnimTripleAttack.h"
#include "game/battle/rules/BikeState.h"

namespace korvan {

using enum BattleAnimState;
using Triple = BattleAnimTripleAttack;

BattleAnimTripleSubAttack::BattleAnimTripleSubAttack(AssetToken token, const BattleAnimRendererArgs& args, size_t index)
    : BattleAnimAttackSequential(std::move(token), args)
    , delay(Triple::DELAY_TIME_LIST[index])
{
    aim = { Triple::ATTACK_SCALE_LIST[index], Triple::BEGIN_POS_ATTACK_LIST[index], Triple::END_POS_ATTACK_LIST[index],
        index == 0, index == 0 ? FIRST_OF_THREE_HITS : LATER_OF_THREE_HITS };
}

void BattleAnimTripleSubAttack::updateState(float seconds)
{
    if (currentState == NONE && (delay -= sped(seconds)) <= 0) {
        updateSubject(seconds);
        currentState = BULLET;
    } else if (currentState == BULLET && !updateBullet(seconds)) {
        currentState = TARGET;
    } else if (currentState == TARGET) {
        // The hit before may have broken the shield while this bullet flew.
        if (!landed)
            hit.isShielded = isEnemyShielded();
        // landed is set after this call, so the shield is looked up just once, before the first
        // TARGET update.
        if (!updateTarget(seconds))
            currentState = END_EFFECT;
        landed = true;
    }
}

void BattleAnimTripleSubAttack::showHit()
{
    aimKnockBack();
    DamageLabelArgs label = describeHit();
    label.position += aim.toOffset;
    label.hidesFace = !aim.isFirst && BikeState::getInstance()->isMultiplayQuest();
    showHitLabel(label);
}

// A later hit has an aftermath only while it pushes the enemy, which the triple attack switches on
// through playKnockbackAnim.
bool BattleAnimTripleSubAttack::updateAftermath(float elapsed)
{
    // The performer leaves by the first hit's time.
    return (aim.isFirst || (movesEnemy && elapsed <= TARGET_EFFECT_DURATION))
        && BattleAnimAttack::updateAftermath(elapsed);
}

}
