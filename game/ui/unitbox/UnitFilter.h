#pragma once

#include "game/ui/unitbox/UnitBoxFilterType.h"

#include <memory>
#include <vector>

namespace korvan {

class Unit2;

// Narrows a list of units down to those that the player wants to see. Of the types of one group (element, rarity,
// race) a unit must pass any, and of all the others each. Types that the list doesn't know change nothing.
class UnitFilter {
public:
    using Unit = std::shared_ptr<Unit2>;
    using Units = std::vector<Unit>;

    // Removes the units that fail; the others keep their order.
    static void filter(Units& units, const std::vector<UnitBoxFilterType>& types);
    static void filter(Units& units, const std::vector<MaterialBoxFilterType>& types);
    // A unit without an open page in the profile book always stays.
    static void filter(Units& units, const std::vector<UnitProfileBoxFilterType>& types);
};

}
