#pragma once

#include "engine/relay/Hashtable.h"

namespace relay {

// A room as the lobby lists it.
struct RoomInfo {
    std::string name;
    int playerCount = 0;
    Hashtable properties; // only those that are listed
};

}
