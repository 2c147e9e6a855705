#pragma once

#include "engine/graphics/nodes/Sprite.h"

namespace korvan {

// Whitens a sprite by a silhouette of its own, which is gone when `onWhite` runs.
void flashWhite(engine::Sprite* sprite, std::function<void()> onWhite);

}
