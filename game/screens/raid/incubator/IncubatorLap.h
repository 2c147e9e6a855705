#pragma once

#include "game/screens/raid/goods/RequiredUnits.h"

namespace korvan {

class RaidEventMaster;
class RaidIncubatorMaster;

// What each step takes on one round of an incubator, from empty to full.
struct IncubatorLap {
    // Whether each lap has prices of its own now. Else all cost the same.
    static bool haveOwnPrices();
    static IncubatorLap of(const RaidIncubatorMaster& incubator, int number, bool hasOwnPrice);

    bool isPayable() const;

    int points = 0;
    RequiredUnits units;
    std::string campaignImage; // "" for none
};

// How far the player has brought an incubator, and how often they have emptied it.
int getIncubatorProgress(const std::string& incubatorId);
int getIncubatorEarnCount(const std::string& incubatorId);

// Whether the raid's incubator waits for a player who has never earned anything from it.
bool isIncubatorReady(const RaidEventMaster& event);

}
