#pragma once

#include "game/assets/AssetToken.h"

namespace korvan {

class BikePauseMenuLayer;

// Asks whom to call into the raid, and calls them.
void callForRescue(BikePauseMenuLayer& menu, const AssetToken& token);

}
