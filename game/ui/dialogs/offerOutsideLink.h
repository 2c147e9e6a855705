#pragma once

#include "game/assets/AssetToken.h"

#include <functional>

namespace korvan {

enum class Outside { Page, App };

// Warns that something outside the game will open, and runs `open` when the player agrees.
void offerOutsideLink(const AssetToken& token, Outside target, std::function<void()> open);

}
