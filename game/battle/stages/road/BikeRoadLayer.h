#pragma once

#include "engine/graphics/SpriteFrame.h"
#include "game/battle/stages/scenery/WrappingRow.h"

namespace korvan {

// A strip that scrolls with the road and has no end: the ground, or lights along it.
class BikeRoadLayer : public engine::Node {
public:
    using Frame = engine::Ref<engine::SpriteFrame>;

    // False without the strip's frame. With a lantern's, each copy carries a light that now and then flickers.
    bool init(const Frame& strip, engine::Blend blend, const Frame& lantern);

    void slide(float dx);
    void updateRoad(float dt);

private:
    // A round is a wait, a burst of quick changes and a long rest.
    struct Flicker {
        engine::Node* light = nullptr;
        float wait = 0;
        int changes = 0;
        float rest = 0;
        float time = 0;
        int changesMade = 0;

        void start();
        void step(float dt);
    };

    WrappingRow row;
    std::vector<Flicker> flickers;
};

}
