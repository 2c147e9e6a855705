#pragma once

#include "engine/graphics/nodes/Sprite.h"
#include "game/ui/animation/ActionSlot.h"

namespace korvan {

// What shows of a camouflaged enemy when it is hit: for a moment its shape flickers in random colours, and its circle
// blinks out.
class CamouflageFlash {
public:
    // In lightweight mode there is no circle.
    void start(engine::Sprite& hiddenShape, engine::Node* hiddenCircle);
    void step(float seconds);

private:
    void changeColor();

    engine::Sprite* shape = nullptr; // while it flickers
    float elapsed = 0;
    ActionSlot circleBlink;
};

}
