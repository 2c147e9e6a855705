/*
 * Works out which abilities of a unit can go up one level and what each step costs, and answers
 * questions about such a step. findAll() builds the steps from the master data and the player's
 * stock; the other methods read a finished step.
 */
#include "game/screens/growth/awakening/AbilityStep.h"

#include "game/master/owned/MaterialStock.h"
#include "game/master/owned/Unit2.h"
#include "game/ui/units/AbilityLevelNumSetNode.h"
#include "game/userdata/UserData.h"

#include <algorithm>

namespace korvan {

std::vector<AbilityStep> AbilityStep::findAll(const Unit& unit, const MaterialStock& stock)
{
    std::vector<AbilityStep> steps;
    for (const auto& ability : unit->getUnitMaster()->getAbilityMasterList()) {
        const int held = AbilityLevelNumSetNode::getLevelOf(*unit, *ability);
        // An ability held at 2 of 5 looks up the costs of level 3, and one not yet awake those of
        // level 1. At the highest level, or without a row of costs, the ability is left out.
        const auto* costs =
            held < ability->getMaxLevel() ? ability->getAbilityWakeupMaster()->findLevel(held + 1) : nullptr;
        if (!costs)
            continue;
        AbilityStep step{ .unit = unit, .ability = ability, .level = held + 1, .coins = costs->getSc1() };
        step.kinds = costs->getMaterialUnitMasterIdList();
        step.materials = stock.choose(step.kinds, *unit);
        steps.push_back(std::move(step));
    }
    return steps;
}

bool AbilityStep::hasMaterials() const
{
    // A step that asks for no materials passes, as there is no null to count.
    return std::ranges::count(materials, nullptr) == 0;
}

int AbilityStep::countOwned(const std::string& kind) const
{
    const auto counts = UserData::getInstance()->getUnitCounts();
    const auto owned = counts.find(kind);
    return owned == counts.end() ? 0 : owned->second;
}

AbilityDescriptionRow AbilityStep::describe(int atLevel) const
{
    const auto* description = ability->getAbilityDescriptionMaster()->findLevel(atLevel);
    return description ? *description : AbilityDescriptionRow();
}

}
