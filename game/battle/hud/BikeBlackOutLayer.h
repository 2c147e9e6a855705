#pragma once

#include "engine/scene/Layer.h"
#include "game/ui/animation/ActionSlot.h"

namespace korvan {

// Darkens the scenery while an action is shown. The last call wins, and starts from the darkness that there is.
class BikeBlackOutLayer : public engine::Layer {
public:
    static engine::Ref<BikeBlackOutLayer> create() { return engine::create<BikeBlackOutLayer>(); }
    bool init();

    void playBlackOut(float duration);
    void clearBlackOut(float duration);
    void updateBlackOutLayer(float seconds) { blackOutAction.step(seconds); }

private:
    Node* blackLayer = nullptr;
    ActionSlot blackOutAction;
};

}
