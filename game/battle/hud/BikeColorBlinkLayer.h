#pragma once

#include "engine/graphics/nodes/ColorLayer.h"
#include "game/ui/animation/ActionSlot.h"

namespace korvan {

// Flashes the whole screen: red when the party is hurt, green when it is healed. Red darkens a bright stage, so its
// veil is the thinner one: flashes that follow each other so fast could bring on seizures.
class BikeColorBlinkLayer : public engine::ColorLayer {
public:
    static engine::Ref<BikeColorBlinkLayer> create() { return engine::create<BikeColorBlinkLayer>(); }
    bool init();

    void playRedBlink() { playColorBlink({ 255, 0, 0, 24 }); }
    void playGreenBlink() { playColorBlink({ 0, 255, 0, 32 }); }
    void playColorBlink(engine::Rgba color);
    void updateColorBlinkLayer(float seconds);

private:
    ActionSlot blinkAction;
};

}
