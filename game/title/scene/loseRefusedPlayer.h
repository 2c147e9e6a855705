#pragma once

#include <string>

namespace korvan {

class GameServerRequest;

// Takes a player off the device whom the server has refused for good, since only a registration can bring them back.
// Returns what to tell first, as a new game may begin in place of theirs, and there may be a way back to it: a phone
// that was set up from a backup, for one, has all the files of the old one, but not its key.
std::string loseRefusedPlayer(const GameServerRequest& refused);

}
