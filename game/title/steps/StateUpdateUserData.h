#pragma once

#include "game/net/GameServerError.h"

#include <functional>
#include <vector>

namespace korvan {

// Replaces the device's copy of the player's state by a full download.
class StateUpdateUserData {
public:
    // `errors` holds the server's objection to the client's versions, if it has one.
    using OnResult = std::function<void(
        const std::vector<GameServerError>& errors, const std::vector<std::string>& prohibitedQuestIds)>;

    // Blocks, so it belongs on a background queue. Exactly one callback follows, on the engine thread.
    static bool update(OnResult onResult, std::function<void()> onFailure);

    // Tells the analytics kit and the publisher who has logged in.
    static void reportLogin();
};

}
