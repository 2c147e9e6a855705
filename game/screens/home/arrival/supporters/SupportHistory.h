#pragma once

#include "game/assets/AssetToken.h"

#include <functional>

namespace korvan {

// Says how many players have taken the player's unit along and what that has earned, and offers their list.
// However the player leaves it, the history is forgotten and `done` is called.
void goToSupportUserList(const AssetToken& token, std::function<void()> done);

}
