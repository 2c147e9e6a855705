#pragma once

#include "game/net/GameServerError.h"

#include <algorithm>
#include <functional>
#include <vector>

namespace korvan {

class GameServerRequest;

// Replaces the device's copy of the player's state by a full download.
class StateUpdateUserData {
public:
    // `errors` holds the server's objections to the client's versions. An outdated application must hear of it first.
    using OnResult = std::function<void(
        const std::vector<GameServerError>& errors, const std::vector<std::string>& prohibitedQuestIds)>;

    using OnFailure = std::function<void(const GameServerRequest& failed)>;

    static bool hasCode(const std::vector<GameServerError>& errors, int code)
    {
        return std::ranges::count(errors, code, &GameServerError::code) > 0;
    }

    // Blocks, so it belongs on a background queue, but not once the player has left. Exactly one callback follows, on
    // the engine thread.
    static bool update(OnResult onResult, OnFailure onFailure);

    // Tells the analytics kit and the publisher who has logged in.
    static void reportLogin();
};

}
