#pragma once

#include "engine/timeline/QAVNode.h"
#include "game/assets/AssetToken.h"

namespace korvan {

// Adds an animation that nobody needs to step, and that leaves at its "end" event; then `onEnd` runs.
// Null, and no call, when the file is missing.
engine::QAVNode* playByItself(engine::Node& parent, const AssetToken& token, const std::string& name,
    engine::Point position, int z, std::function<void()> onEnd = {});

}
