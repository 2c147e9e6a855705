#pragma once

#include "engine/scene/Node.h"

namespace korvan {

// Keeps every touch from whatever lies behind the node.
inline engine::Ref<engine::Listener> swallowTouches(engine::Node* node)
{
    return node->addListener({ .swallows = true, .onBegan = [](const engine::Touch&) { return true; } });
}

}
