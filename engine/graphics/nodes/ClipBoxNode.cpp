/*
 * Brackets the drawing of a subtree between pushClip and popClip, with the content box taken
 * through this node's visited transform; an invisible node returns before the push, so the two
 * stay paired.
 */
#include "engine/graphics/nodes/ClipBoxNode.h"

#include "engine/graphics/Renderer.h"

namespace engine {

Ref<ClipBoxNode> ClipBoxNode::create(Size size)
{
    auto node = make<ClipBoxNode>();
    node->setContentSize(size);
    return node;
}

void ClipBoxNode::visit(Renderer& renderer, const Transform& parentToWorld, bool parentMoved)
{
    if (!isVisible())
        return;
    bool moved = placeInWorld(parentToWorld, parentMoved);
    renderer.pushClip(getVisitedTransform().apply(Rect(Point(), getContentSize())));
    visitSelfAndChildren(renderer, moved);
    renderer.popClip();
}

}
