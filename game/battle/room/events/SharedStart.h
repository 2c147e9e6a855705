#pragma once

#include "engine/relay/Hashtable.h"
#include "game/base/Json.h"
#include "game/battle/room/PhotonManagerCallbacks.h"

namespace korvan {

class GameServerRequest;

// What every member of a room needs to start its quest: what the master asked the game server for, and the answer.
struct SharedStart {
    std::string scenarioId;
    std::string chapterId;
    std::string sectionId;
    std::string questId;
    std::string sessionId;
    int difficulty = 0;
    std::vector<std::string> guestUserIds = {}; // two at most; "" is none
    JsonPtr response = {};

    // Asks the game server to let all of them in.
    std::shared_ptr<GameServerRequest> makeRequest() const;

    // The answer is only the master's word by now, so it comes without the settings that a server may give.
    static SharedStart read(const relay::Hashtable& payload);
    relay::Hashtable write() const;

    // The tables know all four ids, and the answer is an object that lists no more than a quest can have.
    bool isPlayable() const;
    void handTo(const PhotonManagerCallbacks& screen) const;
};

}
