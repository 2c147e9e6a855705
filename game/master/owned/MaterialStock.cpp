/*
 * Groups the usable units and stacks by kind once, then answers what could serve as material for a
 * list of wanted kinds. Both choose and hasAll go through pick, which works out each place of the
 * list by itself: it counts the earlier requests for the same kind and passes over as many
 * materials. Since nothing is removed, one stock can be asked any number of times.
 */
#include "game/master/owned/MaterialStock.h"

#include "game/master/owned/MaterialUnit.h"
#include "game/master/owned/Unit2.h"
#include "game/userdata/UserData.h"
#include "game/userdata/decks/DeckBox.h"

#include <algorithm>

namespace korvan {

MaterialStock::MaterialStock(const Units& units, const std::set<std::string>& deckUnitIds, const Stacks& stacks)
{
    for (const auto& unit : units) {
        if (!unit->getFavorite() && !deckUnitIds.contains(unit->getID()))
            kinds[unit->getUnitMasterId()].units.push_back(unit);
    }
    // Stacks aren't checked for favourites here; ofPlayer drops those beforehand. Of two stacks of
    // one kind the later would replace the earlier.
    for (const auto& stack : stacks)
        kinds[stack->getUnitMasterId()].stack = stack;
}

MaterialStock MaterialStock::ofPlayer()
{
    return ofPlayer(UserData::getInstance()->getUnitBox());
}

MaterialStock MaterialStock::ofPlayer(const Units& units)
{
    const UserData* player = UserData::getInstance();
    const auto decks = player->getDeckBox();
    auto stacks = player->getMaterialBox(false);
    std::erase_if(stacks, [](const auto& stack) { return stack->getFavorite(); });
    // Without a deck box no unit is held back for a deck.
    return { units, decks ? decks->getUnitIds() : std::set<std::string>(), stacks };
}

MaterialStock::Units MaterialStock::choose(const std::vector<std::string>& unitMasterIds, const Unit2& raised) const
{
    Units chosen;
    for (size_t index = 0; index < unitMasterIds.size(); ++index) {
        const auto [unit, stack] = pick(unitMasterIds, index, raised);
        chosen.push_back(stack ? stack->getUnit() : unit);
    }
    return chosen;
}

bool MaterialStock::hasAll(const std::vector<std::string>& unitMasterIds, const Unit2& raised) const
{
    for (size_t index = 0; index < unitMasterIds.size(); ++index) {
        const auto [unit, stack] = pick(unitMasterIds, index, raised);
        if (!unit && !stack)
            return false;
    }
    return true;
}

MaterialStock::Pick MaterialStock::pick(
    const std::vector<std::string>& unitMasterIds, size_t index, const Unit2& raised) const
{
    const std::string& wanted = unitMasterIds[index];
    const auto found = kinds.find(wanted);
    if (found == kinds.end())
        return {};

    const auto& [units, stack] = found->second;
    // With two units and a stack of 1, four requests for that kind get the first unit, the second,
    // the stack and nothing. For the third, takenBefore starts at 2 and the units bring it to 0,
    // which is below 1; for the fourth it ends at 1, which isn't.
    auto takenBefore = std::count(unitMasterIds.begin(), unitMasterIds.begin() + index, wanted);
    for (const auto& unit : units) {
        const bool isRaised = !raised.getID().empty() && unit->getID() == raised.getID();
        // The order of the test matters: the raised unit must not lower takenBefore, as it fills
        // no request.
        if (!isRaised && takenBefore-- == 0)
            return { .unit = unit };
    }

    const int heldBack = wanted == raised.getUnitMasterId() ? 1 : 0;
    return stack && takenBefore < stack->getCount() - heldBack ? Pick{ .stack = stack.get() } : Pick{};
}

}
