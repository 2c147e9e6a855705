#pragma once

#include "engine/scene/Node.h"

namespace engine {

// Shows its children only where its stencil is. The stencil is placed as a child would be but isn't seen. It is a live
// node: it enters the stage with this one and runs its actions, and it may also be somebody's child, and seen there.
// Without a stencil, or with a hidden one, nothing shows.
class ClippingNode : public Node {
public:
    static Ref<ClippingNode> create(Ref<Node> stencil = nullptr);

    void setStencil(Ref<Node> newStencil);

    // Below 1, the stencil is where its alpha exceeds this. At 1, as it starts, it is all of its quads.
    void setAlphaThreshold(float threshold) { alphaThreshold = threshold; }

    bool imposesGlobalZOrder() const override { return true; }
    void onEnter() override;
    void onEnterTransitionDidFinish() override;
    void onExit() override;
    void cleanUp() override;
    void visit(Renderer& renderer, const Transform& parentToWorld, bool parentMoved) override;

private:
    // The stencil, unless it has a parent to take it on and off the stage.
    Node* getOwnStencil() const { return stencil && !stencil->getParent() ? stencil.get() : nullptr; }
    void enterStencil();
    void exitStencil();

    Ref<Node> stencil;
    float alphaThreshold = 1;
};

}
