#pragma once

#include "game/assets/AssetToken.h"
#include "game/ui/layout/LayoutLoaderNode.h"

#include <string>

namespace korvan {

// A line of the dialogs that list what the player gets: a picture, and one or two lines of text. Its layout is
// `Modal58Parts`.
engine::Ref<LayoutLoaderNode> createRewardRow(
    const AssetToken& token, const std::string& icon, const std::string& text);

inline constexpr int REWARD_ROW_ICON = 3;

}
