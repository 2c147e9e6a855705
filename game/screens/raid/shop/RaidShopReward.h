#pragma once

#include <string>

namespace korvan {

class RaidShopItemMaster;

// What an offer of the raid shop gives: the first that it has of a raid item, a unit and gacha tickets.
struct RaidShopReward {
    static RaidShopReward of(const RaidShopItemMaster& offer);

    std::string name;
    int count = 0;
    bool fitsStock = true; // else the player would have more of it than anybody may
};

}
