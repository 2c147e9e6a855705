/*
 * Copies one packed group into plain positions and gives up at the first sphere off the rows.
 */
#include "game/master/stages/BikeMapSphereGroup.h"

#include "game/master/elements/ElementUtil.h"

namespace korvan {

namespace {

constexpr int UNSET_ELEMENT = 9999;

}

bool BikeMapSphereGroup::initWithSphereGroup(rows::SphereGroup record)
{
    // Both 0 and UNSET_ELEMENT leave fixedElement empty.
    if (record.element() != 0 && record.element() != UNSET_ELEMENT)
        fixedElement = ElementUtil::getElementFromFbsElement(record.element());

    for (auto position : record.positions()) {
        // Rows 0 to 11 pass and 12 is refused.
        if (position.row() < 0 || position.row() >= ROWS)
            return false;
        spheres.push_back({ position.column(), position.row() });
    }
    return !spheres.empty();
}

}
