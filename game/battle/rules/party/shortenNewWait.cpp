/*
 * Takes the party's recharge buff off a unit's new skill wait, if the buff applies to that unit.
 */
#include "game/battle/rules/party/shortenNewWait.h"

#include "game/base/saturatingInt.h"
#include "game/battle/rules/BikeState.h"
#include "game/battle/rules/buffs/BikeBuff.h"
#include "game/battle/rules/party/BikeUnit.h"

#include <algorithm>

namespace korvan {

// A buff of 3 turns a wait of 8 into 5, and a wait of 2 into 1.
void shortenNewWait(const std::shared_ptr<BikeUnit>& unit)
{
    const auto recharge = BikeState::getInstance()->getBuff(SkillComponentType::BUFF_SKILL_RECHARGE);
    if (recharge && BikeState::enableBuff(unit, recharge))
        unit->setSkillWait(std::max(unit->getSkillWait() - saturatingInt(recharge->getValue()), 1));
}

}
