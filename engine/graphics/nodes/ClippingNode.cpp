/*
 * Keeps a stencil node on stage in step with this node, and hands the renderer two callbacks: one
 * draws the stencil, the other the subtree. The stage hooks, setStencil and visit go through
 * enterStencil and exitStencil, which look at the stage state first, so a repeated call does
 * nothing. A stencil with a parent is left to that parent.
 */
#include "engine/graphics/nodes/ClippingNode.h"

#include "engine/graphics/Renderer.h"

namespace engine {

Ref<ClippingNode> ClippingNode::create(Ref<Node> stencil)
{
    auto node = make<ClippingNode>();
    node->setStencil(std::move(stencil));
    return node;
}

void ClippingNode::setStencil(Ref<Node> newStencil)
{
    // The old stencil has to leave while the member still points at it. The new one enters only if
    // this node is on stage.
    exitStencil();
    stencil = std::move(newStencil);
    enterStencil();
}

void ClippingNode::onEnter()
{
    Node::onEnter();
    enterStencil();
}

void ClippingNode::onEnterTransitionDidFinish()
{
    Node::onEnterTransitionDidFinish();
    if (Node* own = getOwnStencil())
        own->onEnterTransitionDidFinish();
}

void ClippingNode::onExit()
{
    exitStencil();
    Node::onExit();
}

void ClippingNode::cleanUp()
{
    if (Node* own = getOwnStencil())
        own->cleanUp();
    Node::cleanUp();
}

void ClippingNode::enterStencil()
{
    Node* own = getOwnStencil();
    if (own && isOnStage() && !own->isOnStage())
        own->onEnter();
}

void ClippingNode::exitStencil()
{
    Node* own = getOwnStencil();
    if (own && own->isOnStage())
        own->onExit();
}

void ClippingNode::visit(Renderer& renderer, const Transform& parentToWorld, bool parentMoved)
{
    if (!isVisible())
        return;
    bool moved = placeInWorld(parentToWorld, parentMoved);
    enterStencil(); // it may have been taken from its parent since

    auto drawStencil = [&] {
        if (stencil)
            stencil->visitElsewhere(renderer, getVisitedTransform());
    };
    renderer.drawStenciled(
        alphaThreshold, getGlobalZOrder(), drawStencil, [&] { visitSelfAndChildren(renderer, moved); });
}

}
