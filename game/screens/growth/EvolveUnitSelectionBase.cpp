#include "game/screens/growth/EvolveUnitSelectionBase.h"

#include "game/master/owned/MaterialUnit.h"
#include "game/master/owned/Unit2.h"
#include "game/master/owned/reasonsToKeep.h"
#include "game/userdata/UserData.h"
#include "game/userdata/decks/DeckBox.h"

#include <algorithm>

namespace korvan {

void EvolveUnitSelectionBase::clear()
{
    beforeUnit = nullptr;
    afterUnit = nullptr;
    materialUnits.clear();
    unitCounts.clear();
    favoriteMaterialIds.clear();

    const UserData& player = *UserData::getInstance();
    const auto units = player.getUnitBox();
    const auto decks = player.getDeckBox();
    const auto deckUnitIds = decks ? decks->getUnitIds() : std::set<std::string>();
    for (const Unit& unit : units)
        ++unitCounts[unit->getUnitMasterId()];
    auto stacks = player.getMaterialBox(false);
    for (const auto& stack : stacks) {
        unitCounts[stack->getUnitMasterId()] = stack->getCount();
        if (stack->getFavorite())
            favoriteMaterialIds.insert(stack->getUnitMasterId());
    }
    std::erase_if(stacks, [](const auto& stack) { return stack->getFavorite(); });
    stock = MaterialStock(units, deckUnitIds, stacks);
}

int EvolveUnitSelectionBase::getUnitCount(const std::string& unitMasterId, const Unit2& evolving) const
{
    const auto owned = unitCounts.find(unitMasterId);
    const int count = owned == unitCounts.end() ? 0 : owned->second;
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
