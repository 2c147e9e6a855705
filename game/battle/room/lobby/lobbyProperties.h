#pragma once

#include "engine/relay/RoomOptions.h"

#include <memory>

namespace korvan {
class Unit2;
}

// The form in which a room for three tells the lobby of its quest and its host.
namespace korvan::lobbyProperties {

// A private room is visible too, so that its number finds it.
relay::RoomOptions describeRoom(const std::string& scenarioId, const std::string& chapterId,
    const std::string& sectionId, const std::string& questId, const std::string& roomMessageId, bool isPublic);

// Those of the current deck's.
relay::Hashtable describeLeader();
// Null when the tables don't know the unit.
std::shared_ptr<Unit2> readLeader(const relay::Hashtable& roomProperties);

}
