#pragma once

#include "engine/scene/Node.h"
#include "engine/scene/Window.h"

namespace engine {

// Shows its subtree only inside the upright box around its content: the window of a scroll view. Boxes nest, and they
// are much cheaper than a stencil.
class ClipBoxNode : public Node, public Window {
public:
    static Ref<ClipBoxNode> create(Size size);

    void visit(Renderer& renderer, const Transform& parentToWorld, bool parentMoved) override;
};

}
