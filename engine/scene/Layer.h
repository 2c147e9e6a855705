#pragma once

#include "engine/scene/Node.h"
#include "engine/scene/View.h"

namespace engine {

// A node as large as the screen. Its position places its bottom left corner, yet it scales about its centre.
class Layer : public Node {
public:
    static Ref<Layer> create() { return make<Layer>(); }

    Layer()
    {
        Node::setContentSize(visibleSize());
        setAnchorPoint(ANCHOR_CENTER);
        setIgnoreAnchorForPosition(true);
    }

protected:
    const std::type_info& getRestingType() const override { return typeid(Layer); }
};

}
