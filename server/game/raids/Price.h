#pragma once

#include "server/game/raids/Raid.h"

namespace server {

// Counts up what has come back. A player's first look finds the cost full.
void regenerateRaidCost(const Call& call);

// The host pays for the boss at the spot, with cost and with the units that call it. Whoever joins a battle that has
// begun, the host included, pays the price of a rescue.
void payForRide(Call& call, const Raid& raid);

// What a row of the shop or of an incubator asks for: raid points and units.
void payWithPoints(Call& call, const Row& price);

// Of the campaigns of a type that run in the raid, the one with the highest id. False without one.
Row findCampaign(const Call& call, const Row& event, std::string_view type);

}
