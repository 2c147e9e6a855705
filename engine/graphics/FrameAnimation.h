#pragma once

#include "engine/actions/Action.h"
#include "engine/graphics/SpriteFrame.h"

namespace engine::actions {

// Shows the frames in turn on a sprite, and leaves it on the last.
Ref<Action> animate(std::vector<Ref<SpriteFrame>> frames, float secondsPerFrame);

}
