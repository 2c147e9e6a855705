#pragma once

#include "game/master/gacha/GachaProvisionItem.h"
#include "game/master/gacha/GachaRateGroup.h"

#include <map>

namespace korvan {

// All that a pool can give, and how likely it is. A pool without published rates is empty.
struct GachaProvisions {
    // By the count of lots that give a thing, then by the id of the rate group.
    using ItemMap = std::map<int, std::map<std::string, std::vector<GachaProvisionItem>>>;

    GachaRateGroup::Groups groups;
    ItemMap units;
    ItemMap artifacts;
};

}
