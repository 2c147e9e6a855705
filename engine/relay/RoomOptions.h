#pragma once

#include "engine/relay/Hashtable.h"

#include <chrono>

namespace relay {

struct RoomOptions {
    int maxPlayers = 0; // 0 for any number
    bool isOpen = true;
    bool isVisible = true;
    Hashtable properties;
    std::vector<std::string> listedKeys; // of the properties that the lobby sees
    std::chrono::milliseconds playerTimeToLive{}; // of the seat of a player who was cut off
    std::chrono::milliseconds emptyRoomTimeToLive{};
};

}
