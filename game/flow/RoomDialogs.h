#pragma once

#include <string>

// What the room client has to tell or ask the player, over whatever scene runs.
namespace korvan::roomDialogs {

// A notice that can't be cancelled and leads home.
void showFailure(const std::string& textKey);

// Asks until the raid battle is back in its room, the raid turns out to be over, or the player gives up.
void offerRaidReconnect();

}
