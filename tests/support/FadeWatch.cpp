/*
 * Walks the running scene's visible nodes and records sprites and labels that are clearly more
 * opaque than their ground. The ground starts at 255 and sinks on the way down.
 */
#include "tests/support/FadeWatch.h"

#include "engine/graphics/nodes/Sprite.h"
#include "engine/scene/Director.h"
#include "engine/text/Label.h"

#include <fmt/format.h>

namespace support {

using namespace engine;

namespace {

constexpr int NOTICED = 64; // of 255: how far ahead of its ground a picture is when an eye notices

std::string getPath(const Node* node)
{
    return node ? fmt::format("{}/{}#{}", getPath(node->getParent()), typeid(*node).name(), node->getTag()) : "";
}

}

void FadeWatch::look()
{
    if (const Scene* scene = runningScene())
        look(*scene, 255);
}

void FadeWatch::look(const Node& node, int ground)
{
    if (!node.isVisible())
        return;
    const int shown = node.getDisplayedOpacity();
    // On a ground of 100, a sprite is noticed from 165. Its children aren't searched then.
    if (shown > ground + NOTICED && (dynamic_cast<const Sprite*>(&node) || dynamic_cast<const Label*>(&node))) {
        leftBehind.insert(getPath(&node));
        return;
    }
    // A node that doesn't cascade leaves its children the ground it was given.
    if (node.isCascadeOpacityEnabled())
        ground = std::min(ground, shown);
    for (const auto& child : node.getChildren())
        look(*child, ground);
}

}
