#pragma once

#include "game/net/GameServerRequest.h"

// Calls of the game server for tests that have a Device and a LocalServer. They block until the answer is applied.
namespace support {

std::shared_ptr<korvan::GameServerRequest> call(const std::string& path, std::string_view params = "{}");

// Registers the device as a new player, whose id it then has. Throws when that fails.
void registerPlayer();

// Registers, and downloads the new player's rows.
void signUp();

}
