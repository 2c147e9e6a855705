#pragma once

#include "game/app/ScreenFrame.h"

// What the screens look like that ask for one unit or artifact: a list, and beside it what the question is and how the
// list is arranged.
namespace korvan::selection {

enum Tag { SORT_LABEL = 9, ARRANGE = 12, CAPTION = 14, CAPACITY = 17, LIST = 21, FILTER_LABEL = 26 };

inline constexpr auto LAYOUT = Resources::Layout::EnhanceBaseSelect;

ScreenFrame::Parts build(const ScreenFrame& frame, SceneBase& scene, const AssetToken& token, const char* captionKey);

}
