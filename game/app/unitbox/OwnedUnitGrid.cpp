/*
 * Keeps the scroll place of a grid of owned units from one visit to the next, and opens a unit's
 * details on a long press.
 */
#include "game/app/unitbox/OwnedUnitGrid.h"

#include "game/Openers.h"

namespace korvan {

void OwnedUnitGrid::onEnter()
{
    UnitThumbnailGrid::onEnter();
    scrollMemory.restore(*scroll);
}

void OwnedUnitGrid::onExit()
{
    scrollMemory.keep(*scroll);
    UnitThumbnailGrid::onExit();
}

bool OwnedUnitGrid::showDetails(int index)
{
    const Unit unit = findUnitByIndex(index);
    if (unit && !(onUnitLongPressed && onUnitLongPressed(unit)))
        openers::showUnitStatus(unit);
    return true;
}

}
