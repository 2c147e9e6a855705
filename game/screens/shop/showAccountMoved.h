#pragma once

#include "game/assets/AssetToken.h"

namespace korvan {

// The payment service's code for an account that belongs to another device now.
inline constexpr int ACCOUNT_MOVED = 20;

// Says so, and leads back to the title.
void showAccountMoved(const AssetToken& token);

}
