#pragma once

#include "game/screens/events/invasions/InvasionSectionMenuControlable.h"

#include <memory>

namespace korvan {

class SectionMaster;

// The orders in which the player can see the sections: the hardest, the latest or those of fire first, or the other way
// round. What has no place in an order stays behind, and so does all that asks for more memories than the player has.
class InvasionSectionSort {
public:
    using Sections = std::vector<std::shared_ptr<SectionMaster>>;

    // A type that is no order changes nothing but that.
    static Sections sort(const Sections& sections, InvasionSectionSortType type, bool inReverse);
};

}
