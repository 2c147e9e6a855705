/*
 * Spends the unit's action gauge and lowers its face before the first hit's target step starts,
 * then leaves the step to BattleAnimAttack.
 */
#include "game/battle/actions/party/BattleAnimAttackSequential.h"

#include "game/battle/hud/BikeHudLayer.h"
#include "game/battle/rules/BikeState.h"
#include "game/battle/rules/actions/BikeBattleAction.h"
#include "game/battle/rules/hits/skillRules.h"

namespace korvan {

bool BattleAnimAttackSequential::updateTarget(float seconds)
{
    // Once the base's update has run, the step is no longer unstarted, so the test has to precede
    // it.
    if (aim.isFirst && step(BattleAnimState::TARGET).phase == Step::NOT_STARTED)
        applyAttackSequentialEffect();
    return BattleAnimAttack::updateTarget(seconds);
}

void BattleAnimAttackSequential::applyAttackSequentialEffect()
{
    const auto& unit = action->getSubjectUnit();
    if (!unit)
        return;

    skillRules::spendActionGauge(*unit);
    if (const int position = BikeState::getInstance()->getUnitPosition(unit); position >= 0)
        hudLayer->moveDownFace(position);
}

}
