#pragma once

#include <functional>
#include <string>

namespace korvan {

struct FriendshipCallbacks {
    std::function<void()> onSent;
    std::function<void()> onUnsent; // the player may ask again
    std::function<void()> onTheirBoxFull; // after that and the message about it: there is no use in asking again
};

// Asks somebody from the player's last run to be a friend. With a full friend box, it offers to enlarge that instead.
void requestFriendship(const std::string& userId, bool isStrongSupporter, FriendshipCallbacks callbacks);

}
