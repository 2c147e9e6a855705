/*
 * Makes two lists share one limit on what can be checked, and joins what was checked in both.
 */
#include "game/ui/unitbox/choosing.h"

namespace korvan {

void shareLimit(UnitBoxLayerBase& units, MaterialBoxLayerBase& stacks)
{
    units.setMaxCheckable(OwnedUnitGrid::DEFAULT_MAX_CHECKABLE - stacks.getCheckCount());
    stacks.setMaxCheckable(OwnedUnitGrid::DEFAULT_MAX_CHECKABLE - units.getCheckCount());
}

UnitThumbnailGrid::Units getChosen(UnitBoxLayerBase& units, MaterialBoxLayerBase& stacks)
{
    auto chosen = units.getCheckedUnits();
    // A stack with 3 checked pieces adds the same pointer three times, behind the units.
    for (const auto& [unit, quantity] : stacks.getCheckedUnits())
        chosen.insert(chosen.end(), quantity, unit);
    return chosen;
}

}
