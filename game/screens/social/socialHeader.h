#pragma once

#include "game/ui/header/HeaderNode.h"

namespace korvan {

// The header of these screens. They lie over the home, so the button that fetches them anew takes the place of the one
// that leads there; without `onRefresh` there is none. Without `onBack` the header pops the scene.
engine::Ref<HeaderNode> createSocialHeader(
    const AssetToken& token, std::function<void()> onBack, std::function<void()> onRefresh = {});

}
