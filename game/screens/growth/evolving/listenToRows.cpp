/*
 * Turns touches on a list of evolutions into the row and the part of it that was hit. Both
 * gestures take one path: report asks findPlace for the place and calls the handler if there is
 * one.
 */
#include "game/screens/growth/evolving/listenToRows.h"

#include "game/app/unitbox/listenToCells.h"
#include "game/screens/growth/evolving/EvolutionRowNode.h"
#include "game/ui/grid/VerticalGrid.h"

#include <optional>

namespace korvan {

namespace {

std::optional<RowPlace> findPlace(const VerticalGrid& list, engine::Point location)
{
    const int index = list.getTouchedIndex(location);
    // A null cell or one of another type fails the cast, so such a touch counts as no place.
    const auto* row = dynamic_cast<EvolutionRowNode*>(list.getCell(index));
    if (!row)
        return std::nullopt;
    if (row->isTouchedBaseUnit(location))
        return RowPlace{ index, EvolutionRowNode::NOTHING };
    const int material = row->getTouchedMaterialUnitIndex(location);
    return material == EvolutionRowNode::NOTHING ? std::nullopt : std::optional(RowPlace{ index, material });
}

bool report(const VerticalGrid& list, engine::Point location, const std::function<void(RowPlace)>& handler)
{
    const auto place = findPlace(list, location);
    if (place)
        handler(*place);
    // True tells the hold listener that a handler ran.
    return place.has_value();
}

}

void listenToRows(VerticalGrid& list, RowHandlers handlers)
{
    // The lambdas keep a reference to the list, which must outlive them.
    listenToCells(list,
        {
            .onHeld = [&list, held = handlers.onHeld](int, auto location) { return report(list, location, held); },
            .onTapped = [&list, tapped = handlers.onTapped](auto location) { report(list, location, tapped); },
        });
}

}
