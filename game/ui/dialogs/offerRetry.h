#pragma once

#include "game/net/GameServerError.h"

#include <functional>
#include <string>
#include <vector>

namespace korvan {

// Asks whether to send a failed call again. No errors stand for a call that got no answer.
std::string getRetryText(const std::vector<GameServerError>& errors);

// A dialog with that text, whose only way on is to try again.
void offerRetry(const std::vector<GameServerError>& errors, std::function<void()> retry);

}
