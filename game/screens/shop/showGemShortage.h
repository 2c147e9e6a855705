#pragma once

#include "game/assets/AssetToken.h"

namespace korvan {

// Says that the player has too few gems. Its OK button leads to where they are sold.
void showGemShortage(const AssetToken& token);

}
