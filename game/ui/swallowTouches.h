#pragma once

#include "engine/scene/Node.h"

namespace korvan {

// Keeps every touch from whatever lies behind the node.
inline engine::Ref<engine::Listener> swallowTouches(engine::Node* node)
{
    return node->addListener({ .swallows = true, .onBegan = [](const engine::Touch&) { return true; } });
}

// Keeps the touches on a node's box from what lies behind it, as for a button over a list. The node still hears them.
inline void swallowTouchesBehind(engine::Node* node)
{
    const auto isOnNode = [node](const engine::Touch& touch) {
        return node->getWorldBoundingBox().contains(touch.location);
    };
    const auto shield = engine::Node::create();
    shield->addListener({ .swallows = true, .onBegan = isOnNode });
    node->addChild(shield, -1);
}

}
