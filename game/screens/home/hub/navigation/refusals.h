// How the home says no.
#pragma once

#include "game/assets/AssetToken.h"

#include <functional>

namespace korvan {

// A message of the text table that its OK button and the back key close.
void showLockedDialog(const AssetToken& token, const std::string& textKey, std::function<void()> onClosed = {});

// The key of the message for a button whose area nothing opens.
inline constexpr char AREA_CLOSED_TEXT[] = "home_area_closed";

}
