// The ticks of a list of units.
#include "game/app/unitbox/ControlableSceneBase.h"
#include "game/app/unitbox/UnitBoxLayerBase.h"
#include "game/base/callIfSet.h"
#include "game/master/owned/Unit2.h"

namespace korvan {

// A unit that is ticked already keeps its place in the order, but the count is reported all the
// same.
void UnitBoxLayerBase::checkUnit(const Unit& unit)
{
    if (!isChecked(unit))
        checkedUnitIds.push_back(unit->getID());
    reportCheckCount();
}

void UnitBoxLayerBase::uncheckUnit(const Unit& unit)
{
    // Later ticks move up: without the first of three, the second becomes number one.
    std::erase(checkedUnitIds, unit->getID());
    reportCheckCount();
}

void UnitBoxLayerBase::clearCheck()
{
    maxCheckable = DEFAULT_MAX_CHECKABLE;
    checkedUnitIds.clear();
    reportCheckCount();
    refresh();
}

// Adds to the present ticks, in the order of the list, and redraws once at the end.
void UnitBoxLayerBase::setCheckedUnits(const Units& units)
{
    for (const Unit& unit : units)
        checkUnit(unit);
    refresh();
}

UnitBoxLayerBase::Units UnitBoxLayerBase::getCheckedUnits()
{
    // Lost ids go first, so the lookups below put no null into the result.
    dropLostChecks();
    Units units;
    for (const std::string& id : checkedUnitIds)
        units.push_back(findUnitByUnitId(id));
    return units;
}

void UnitBoxLayerBase::dropLostChecks()
{
    // Reports only if a tick was really dropped.
    if (std::erase_if(checkedUnitIds, [this](const std::string& id) { return !findUnitByUnitId(id); }) > 0)
        reportCheckCount();
}

bool UnitBoxLayerBase::isChecked(const Unit& unit) const
{
    return std::ranges::find(checkedUnitIds, unit->getID()) != checkedUnitIds.end();
}

void UnitBoxLayerBase::reportCheckCount() const
{
    // Asks for the running scene at each report, so the list needs no pointer to its screen.
    if (auto* scene = engine::runningSceneAs<ControlableSceneBase>())
        callIfSet(scene->getSelectedUnitCountCallback(), getCheckCount());
}

}
