#pragma once

#include "engine/graphics/nodes/Sprite.h"
#include "engine/timeline/QAVNode.h"
#include "game/assets/AssetToken.h"
#include "game/master/elements/Element.h"

namespace korvan {

class BikeHudLayer;

// One mote of a sphere's energy. It flies to its bar on a bend of its own, pulsing; hidden, it is free.
class SphereEnergySprite : public engine::Sprite {
public:
    static constexpr int HP_BAR = -1;

    void playMoveToActionBar(int index, engine::Point from, engine::Point to);
    // True once it has arrived.
    bool updateSphereEnergySprite(float seconds);
    int getTargetIndex() const { return targetIndex; }

private:
    engine::Point start, control, end;
    float time = 0;
    float pulsePhase = 0;
    int targetIndex = HP_BAR;
};

// The motes that fly from a collected sphere to the bars that it fills, and the sparks where they arrive. All are made
// beforehand, so a sphere that finds no mote free shows none. In lightweight mode there are none at all.
class SphereEnergy {
public:
    static void getRequiredAssets(AssetNames& names);
    SphereEnergy(const AssetToken& token, engine::Node& layer);

    void playGotEnergy(const BikeHudLayer& hud, engine::Point from, Element element);
    void update(const BikeHudLayer& hud, float seconds);

private:
    struct SphereBarEffect {
        engine::QAVNode* spark;
        float secondsLeft = 0;
    };

    void send(int index, engine::Point from, engine::Point to);
    void arrive(const BikeHudLayer& hud, int index);

    std::vector<SphereEnergySprite*> motes;
    std::vector<SphereBarEffect> barEffects; // by face
};

}
