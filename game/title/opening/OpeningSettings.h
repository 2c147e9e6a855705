#pragma once

#include <functional>
#include <memory>

namespace korvan {
class GameServerRequest;
}

// The player's settings on the server that say which openings are over.
namespace korvan::openingSettings {

enum Setting { OPENING = 11, SECRET_OPENING = 14 };
constexpr int SEEN = 1;

// By the rows on the device.
bool isSeen(Setting setting);

std::shared_ptr<GameServerRequest> createSeenRequest(Setting setting);

// Asks the server up to six times.
void saveAsSeen(Setting setting, const std::function<void(bool hasServerSaved)>& onDone);

}
