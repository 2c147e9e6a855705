#pragma once

#include "game/ui/layers/ModalLayer.h"

namespace korvan {

// A modal layer that pops in and out. `show()` doesn't join the back-key stack; shown on a given scene it does, and
// closes on the key.
class ActionModalLayer : public ModalLayer {
public:
    static engine::Ref<ActionModalLayer> create() { return engine::create<ActionModalLayer>(); }

    using ModalLayer::show;
    void show() override;
    void dismiss() override;
    void onAndroidBackKeyPressed() override { dismiss(); }
};

}
