#pragma once

#include "engine/scene/Layer.h"

namespace engine {

// The root of one screen, which the director keeps on its stack.
class Scene : public Layer {
public:
    static Ref<Scene> create() { return make<Scene>(); }

    // Whether the scene paints every pixel. The screen is cleared all the same: that costs nothing, and a bare spot
    // would show old frames.
    virtual bool optimizedClearEnabled() const { return false; }
};

}
