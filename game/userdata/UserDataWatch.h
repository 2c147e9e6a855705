#pragma once

#include "game/userdata/UserData.h"

#include <limits>

namespace korvan {

// Notices that any of the player's rows has changed, without reading them. For what is worked out at every frame; a
// screen that only shows them is better off with `followUserData`.
class UserDataWatch {
public:
    // Since the last call. True at the first.
    bool noticeChange()
    {
        const uint64_t revision = UserData::getInstance()->getRevision();
        return std::exchange(seen, revision) != revision;
    }

private:
    uint64_t seen = std::numeric_limits<uint64_t>::max();
};

}
