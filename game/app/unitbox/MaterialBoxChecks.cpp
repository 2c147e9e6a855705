// The pieces that are chosen from a list of stacks.
#include "game/app/unitbox/ControlableSceneBase.h"
#include "game/app/unitbox/MaterialBoxLayerBase.h"
#include "game/base/callIfSet.h"
#include "game/master/owned/MaterialUnit.h"
#include "game/master/owned/Unit2.h"

#include <numeric>

namespace korvan {

namespace {

// As the stacks are listed.
auto getDisplayOrder(const std::shared_ptr<Unit2>& unit)
{
    // The sort key compares element first, then race id, then unit id. The ids are strings, so
    // atoi turns them into numbers; as text, "10" would come before "9". The unit must have a
    // master, which is dereferenced untested.
    const UnitMaster& kind = *unit->getUnitMaster();
    return std::tuple(
        kind.getElement(), std::atoi(kind.getRaceMasterId().c_str()), std::atoi(unit->getUnitMasterId().c_str()));
}

}

// Counts pieces, not stacks: 3 of one stack and 2 of another give 5.
int MaterialBoxLayerBase::getCheckCount() const
{
    return std::accumulate(
        quantities.begin(), quantities.end(), 0, [](int sum, const auto& chosen) { return sum + chosen.second; });
}

// Adds one piece without looking at the limit; getAddableCount tells how many more would fit.
void MaterialBoxLayerBase::checkUnit(const Unit& unit)
{
    ++quantities[unit->getUnitMasterId()];
    reportCheckCount();
}

void MaterialBoxLayerBase::uncheckUnit(const Unit& unit)
{
    // The test keeps a quantity from falling below zero. An entry that reaches zero stays in the
    // map, so readers of the map have to skip it.
    if (getQuantity(unit) > 0)
        --quantities[unit->getUnitMasterId()];
    reportCheckCount();
}

void MaterialBoxLayerBase::clearCheck()
{
    maxCheckable = DEFAULT_MAX_CHECKABLE;
    quantities.clear();
    reportCheckCount();
    refresh();
}

// Adds to what is chosen already. A unit that occurs twice in the list counts as two pieces.
void MaterialBoxLayerBase::setCheckedUnits(const Units& units)
{
    for (const Unit& unit : units)
        checkUnit(unit);
    refresh();
}

MaterialBoxLayerBase::Quantities MaterialBoxLayerBase::getCheckedUnits()
{
    // Has to come first: the lookup below then finds a unit for each id, and the sort can
    // dereference it.
    dropLostChecks();
    Quantities chosen;
    for (const auto& [id, quantity] : quantities) {
        if (quantity > 0)
            chosen.emplace_back(findUnitByUnitMasterId(id), quantity);
    }
    std::ranges::sort(chosen, std::less(), [](const auto& stack) { return getDisplayOrder(stack.first); });
    return chosen;
}

void MaterialBoxLayerBase::dropLostChecks()
{
    if (std::erase_if(quantities, [this](const auto& chosen) { return !findUnitByUnitMasterId(chosen.first); }) > 0)
        reportCheckCount();
}

// The smaller of what is left of the stack and what is left of the limit. With 7 in the stack, 3
// of them chosen, and 8 of 10 chosen in all, it is min(4, 2) = 2. It can be negative, for instance
// when the limit was lowered after the choice, so getAddableCount cuts it off at zero.
int MaterialBoxLayerBase::calcurateRestCount(const Unit& unit) const
{
    const auto stack = MaterialUnit::get(unit->getUnitMasterId());
    return std::min((stack ? stack->getCount() : 0) - getQuantity(unit), maxCheckable - getCheckCount());
}

bool MaterialBoxLayerBase::isVeiledFavorite(const Unit& unit) const
{
    return grayoutWithFavorite && unit->getFavorite();
}

int MaterialBoxLayerBase::getAddableCount(const Unit& unit)
{
    return isVeiledFavorite(unit) || shouldShowGrayout(unit) ? 0 : std::max(calcurateRestCount(unit), 0);
}

int MaterialBoxLayerBase::getQuantity(const Unit& unit) const
{
    auto chosen = quantities.find(unit->getUnitMasterId());
    return chosen == quantities.end() ? 0 : chosen->second;
}

void MaterialBoxLayerBase::reportCheckCount() const
{
    if (auto* scene = engine::runningSceneAs<ControlableSceneBase>())
        callIfSet(scene->getSelectedMaterialCountCallback(), getCheckCount());
}

}
