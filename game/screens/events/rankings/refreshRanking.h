#pragma once

#include <functional>
#include <string>

namespace korvan {

// Asks the server how a ranking stands. On success the device's lists are those of the answer; a failure leaves them
// as they were, and shows the usual dialogs first. A group id narrows the question to the player's group.
void refreshRanking(const std::string& rankingId, const std::string& groupId, std::function<void()> onSuccess,
    std::function<void(bool mayRepeat)> onFailure);

}
