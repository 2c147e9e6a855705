#pragma once

#include <functional>
#include <string>

// What the room client has to tell or ask the player, over whatever scene runs.
namespace korvan::roomDialogs {

// A notice that can't be cancelled and leads home.
void showFailure(const std::string& textKey);

// The same for a room that has ended, with another way to leave it. Nothing in there reacts any more, so `leave`
// follows also when the notice goes unread with a scene that lay over the room.
void showEnd(const std::string& textKey, std::function<void()> leave);

// Asks until the raid battle is back in its room, the raid turns out to be over, or the player gives up.
void offerRaidReconnect();

}
