/*
 * Gathers the quads of all visible sprites below it into one list and draws them in a single call,
 * with the batch's own texture, program and blend. The walk replaces the children's own visit and
 * draw. Quads are collected in the batch's coordinates, and its visited transform is passed along
 * as the matrix.
 */
#include "engine/graphics/nodes/SpriteBatchNode.h"

#include "engine/graphics/Renderer.h"
#include "engine/graphics/TextureCache.h"

namespace engine {

Ref<SpriteBatchNode> SpriteBatchNode::create(const std::string& path, size_t capacity)
{
    return createWithTexture(TextureCache::getInstance().load(path), capacity);
}

Ref<SpriteBatchNode> SpriteBatchNode::createWithTexture(Ref<Texture> texture, size_t capacity)
{
    if (!texture)
        return nullptr;
    auto batch = make<SpriteBatchNode>();
    batch->texture = std::move(texture);
    batch->quads.reserve(capacity);
    return batch;
}

void SpriteBatchNode::visit(Renderer& renderer, const Transform& parentToWorld, bool parentMoved)
{
    if (!isVisible())
        return;
    placeInWorld(parentToWorld, parentMoved);
    quads.clear();
    collect(*this, Transform());
    renderer.drawWithMatrix({ texture, getProgram(), getBlend() }, quads, getVisitedTransform(), getGlobalZOrder());
}

void SpriteBatchNode::collect(Node& node, const Transform& nodeToBatch)
{
    // Null for a node that isn't a Sprite: it adds no quad, but still places its children.
    auto* unplaced = dynamic_cast<Sprite*>(&node);
    auto placeOwnQuad = [&] {
        // The exchange lets the quad be placed only once, before the first child whose order isn't
        // negative.
        if (Sprite* sprite = std::exchange(unplaced, nullptr))
            quads.emplace_back(sprite->getQuad()).transform(nodeToBatch);
    };

    // Children must be in order for that: with -1, 0 and 2, the sprite comes between the first and
    // the second.
    node.sortChildren();
    for (const Ref<Node>& child : node.getChildren()) {
        if (child->getLocalZOrder() >= 0)
            placeOwnQuad();
        if (child->isVisible())
            collect(*child, nodeToBatch * child->getNodeToParentTransform());
    }
    // Reached with the quad still unplaced when there are no children or all have negative orders.
    placeOwnQuad();
}

}
