/*
 * Takes a snapshot of the player's unit counts and material stock in clear(), and answers
 * questions about the choice from it. Counts don't follow later changes of the box until the next
 * clear().
 */
#include "game/screens/growth/evolving/EvolveUnitSelectionBase.h"

#include "game/master/owned/Unit2.h"
#include "game/master/owned/reasonsToKeep.h"
#include "game/userdata/UserData.h"

#include <algorithm>

namespace korvan {

void EvolveUnitSelectionBase::clear()
{
    beforeUnit = nullptr;
    afterUnit = nullptr;
    materialUnits.clear();
    unitCounts = UserData::getInstance()->getUnitCounts();
    stock = MaterialStock::ofPlayer();
}

int EvolveUnitSelectionBase::getUnitCount(const std::string& unitMasterId, const Unit2& evolving) const
{
    const auto owned = unitCounts.find(unitMasterId);
    const int count = owned == unitCounts.end() ? 0 : owned->second;
    // The evolving unit comes off only for its own kind: with 3 owned, its own kind gives 2 and
    // another kind 3.
    return count - (evolving.getUnitMasterId() == unitMasterId ? 1 : 0);
}

bool EvolveUnitSelectionBase::hasAllMaterials() const
{
    return std::ranges::count(materialUnits, nullptr) == 0;
}

std::vector<std::string> EvolveUnitSelectionBase::getMaterialUnitIds() const
{
    std::vector<std::string> ids;
    for (const Unit& unit : materialUnits) {
        if (unit)
            ids.push_back(unit->getID());
    }
    return ids;
}

bool EvolveUnitSelectionBase::isUsingRareUnitAsMaterial() const
{
    return reasonsToKeep(materialUnits) & IS_RARE;
}

}
