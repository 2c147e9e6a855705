#pragma once

#include "engine/relay/RoomInfo.h"

namespace korvan {

// The rooms that the player may join, as the lobby lists them: those that pay an assist bonus first, as long as the
// player has bonuses left, and then in bands by how near the host's level is. Within a band the order is by chance.
std::vector<relay::RoomInfo> orderForLobby(std::vector<relay::RoomInfo> rooms);

}
