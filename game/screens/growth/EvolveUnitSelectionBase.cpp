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
    deckUnitCounts.clear();
    favoriteMaterialIds.clear();

    const UserData& player = *UserData::getInstance();
    const auto units = player.getUnitBox();
    const auto decks = player.getDeckBox();
    const auto deckUnitIds = decks ? decks->getUnitIds() : std::set<std::string>();
    for (const Unit& unit : units) {
        ++unitCounts[unit->getUnitMasterId()];
        deckUnitCounts[unit->getUnitMasterId()] += deckUnitIds.contains(unit->getID()) ? 1 : 0;
    }
    for (const auto& stack : player.getMaterialBox(true)) {
        if (stack->getCount() > 0)
            unitCounts[stack->getUnitMasterId()] = stack->getCount();
        if (stack->getFavorite())
            favoriteMaterialIds.insert(stack->getUnitMasterId());
    }
    stock = MaterialStock::ofPlayer(units);
}

int EvolveUnitSelectionBase::countOf(const Counts& counts, const std::string& unitMasterId)
{
    const auto found = counts.find(unitMasterId);
    return found == counts.end() ? 0 : found->second;
}

int EvolveUnitSelectionBase::getUnitCount(const std::string& unitMasterId) const
{
    return countOf(unitCounts, unitMasterId) - (beforeUnit && beforeUnit->getUnitMasterId() == unitMasterId ? 1 : 0);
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
