#pragma once

#include "server/game/raids/Raid.h"

namespace server {

struct SpotPlace {
    Row event;
    Row spot;
};

// Whether battles may begin in it, and be joined.
bool isRaidOpen(const Call& call, const Row& event);

// Those of the raids that run now, in the order of the map.
std::vector<SpotPlace> listOpenSpots(Call& call);

// Puts a new boss on every spot of the player whose battle is over, and on every open one that has none yet.
void renewSpots(Call& call);

// What the server remembers of a player's raids:
//
//   "spots"     the id of the raid at each spot
//   "defeated"  the spots whose boss the player has beaten once
//   "joined"    the ids of the raids that the player rides in and hasn't collected from
//   "offers"    those of the sample riders' raids that call the player
//   "defeats"   how many bosses the player has beaten
//   "week"      when the week began for which "weekly" of "raid_point" counts
Row getRaidNotes(const Player& player);

// The player's raid points, of which "weekly" were earned since the raids' week began.
Row openRaidPoints(Call& call);

// Brings the player's rows up to date, and sends them all.
void sendRaids(Call& call);

}
