#pragma once

#include "engine/scene/Layer.h"

namespace engine {

// The root of one screen, which the director keeps on its stack.
class Scene : public Layer {
public:
    static Ref<Scene> create() { return make<Scene>(); }

    // True promises that the scene paints every pixel, which saves clearing the screen. Asked each frame.
    virtual bool optimizedClearEnabled() const { return false; }
};

}
