// How a button says no.
#pragma once

#include "game/assets/AssetToken.h"

#include <functional>

namespace korvan {

// A message of the text table that its OK button and the back key close.
void showLockedDialog(const AssetToken& token, const std::string& textKey, std::function<void()> onClosed = {});

}
