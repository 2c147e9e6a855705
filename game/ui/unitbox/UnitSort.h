#pragma once

#include "game/userdata/settings/UnitBoxSortType.h"

#include <memory>
#include <vector>

namespace korvan {

class Artifact;
class Unit2;

// The orders of every list of units and artifacts. The highest key comes first, and ties are broken by race, kind and
// then what the player would call the better one. In reverse, the list is the exact mirror image.
class UnitSort {
public:
    using Unit = std::shared_ptr<Unit2>;

    static void sort(std::vector<Unit>& units, UnitBoxSortType type, bool inReverse);
    static void sort(std::vector<Unit>& units, UnitProfileBoxSortType type, bool inReverse);
    static void sort(std::vector<std::shared_ptr<Artifact>>& artifacts, UnitBoxSortType type, bool inReverse);

    // The keys that a type sorts by; 0 for a number that is no order.
    static int64_t getOrder(UnitBoxSortType type, const Unit& unit);
    static int64_t getProfileOrder(UnitProfileBoxSortType type, const Unit& unit);
    static int64_t getArtifactOrder(UnitBoxSortType type, const std::shared_ptr<Artifact>& artifact);
};

}
