#pragma once

#include "engine/relay/RoomInfo.h"

#include <string>
#include <vector>

namespace korvan {

// What the lobby shows of the relay's rooms, in their order.
struct LobbyRooms {
    std::vector<relay::RoomInfo> open; // to everybody, as far as the filters and the player's bonuses let them through
    std::vector<relay::RoomInfo> ofFriends; // all that have a seat
};

// With a quest, only its rooms are listed, and the filters for kinds of quests don't count.
LobbyRooms listRooms(const std::vector<relay::RoomInfo>& rooms, const std::string& onlyQuestId);

}
