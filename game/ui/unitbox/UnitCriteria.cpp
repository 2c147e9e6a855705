/*
 * Collects conditions on units and tests a unit against them. add puts each criterion into the
 * list for its kind, and accept goes through those lists. Within elements, rarities or races one
 * match is enough, but every list must be satisfied and every test passed. An empty list demands
 * nothing.
 */
#include "game/ui/unitbox/UnitCriteria.h"

#include "game/master/owned/Unit2.h"

#include <algorithm>

namespace korvan {

namespace {

bool contains(const auto& wanted, const auto& value)
{
    return std::ranges::find(wanted, value) != wanted.end();
}

bool containsAny(const auto& wanted, const auto& values)
{
    return std::ranges::any_of(values, [&](const auto& value) { return contains(wanted, value); });
}

bool hasElement(const UnitMaster* master, const std::vector<Element>& wanted)
{
    // A sub-element counts as much as the main one.
    return master && (contains(wanted, master->getElement()) || containsAny(wanted, master->getSubElements()));
}

}

void UnitCriteria::add(const Criterion& criterion)
{
    if (auto test = std::get_if<Test>(&criterion))
        tests.push_back(*test);
    else if (auto element = std::get_if<Element>(&criterion))
        elements.push_back(*element);
    else if (auto rarity = std::get_if<Rarity>(&criterion))
        rarities.push_back(rarity->value);
    else
        raceIds.push_back(std::get<Race>(criterion).id);
}

bool UnitCriteria::accept(const Unit2& unit) const
{
    const UnitMaster* master = unit.getUnitMaster().get();
    // Fire and water with rarity 5 accept a water unit of rarity 5, but not one of rarity 4. A
    // unit without a master fails any wanted element and counts as rarity 0.
    return (elements.empty() || hasElement(master, elements))
        && (rarities.empty() || contains(rarities, master ? master->getRarity() : 0))
        && (raceIds.empty() || containsAny(raceIds, unit.getRaceMasterIdList()))
        && std::ranges::all_of(tests, [&](Test test) { return test(unit); });
}

}
