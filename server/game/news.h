// News that an answer tells once. Its record remembers by which calls, so that they are told again while the device may
// not have heard any of those.
#pragma once

#include "server/game/Call.h"

#include <functional>

namespace server {

void noteTold(const Call& call, const Row& news);

bool isUnheard(const Call& call, const Row& news);

// For a record of the player's notes: calls `tell` with it until the device has heard it for sure, then drops it.
void tellUntilHeard(Call& call, const char* note, const std::function<void(const Row& news)>& tell);

// Of a row, with an "id", that another player's call has put among this player's. The next answer brings it.
void noteArrival(const Player& player, const char* section, const std::string& id);
void tellArrivals(Call& call);

}
