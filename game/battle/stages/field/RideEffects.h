#pragma once

#include "game/battle/stages/field/OneShotEffects.h"

namespace korvan {

class BikeAssetFeature;

// What plays around the bike. In the lightweight mode only the barrier's effects do.
class RideEffects {
public:
    // The lines that rush by in a flight or a knock-back. They fade in and out.
    class SpeedLines {
    public:
        SpeedLines(const AssetToken& token, engine::Node& parts, float scaleX);

        void play();
        void stop() { isWanted = false; }
        void update(float dt);

    private:
        engine::Ref<engine::QAVNode> node;
        float share = 0;
        bool isWanted = false;
    };

    static void getRequiredAssets(AssetNames& names);
    static void getRequiredContentAssets(AssetNames& names, const BikeAssetFeature& features);

    RideEffects(const AssetToken& token, engine::Node& parts);

    // It stays where it is on the road.
    void playOnTheRoad(Resources::QAV file, engine::Point position);
    // It takes the place of the last one, and has a step of its own, since the game stops for a hit.
    void playTrapHit(engine::Point position);
    void updateTrapHit(float dt) { trapHits->update(dt); }
    // These two follow the bike.
    void showBarrierBreak(engine::Point bike);
    void setBarrierDeflectionVisible(bool isVisible, engine::Point bike);

    void update(float dt, engine::Point bike);
    void slide(float dx) { roadEffects->slide(dx); }

    OneShotEffects& getRoadEffects() const { return *roadEffects; }

    SpeedLines flight;
    SpeedLines knockBack;

private:
    engine::Ref<OneShotEffects> roadEffects;
    engine::Ref<OneShotEffects> trapHits;
    engine::Ref<OneShotEffects> barrierBreaks;
    engine::Ref<OneShotEffects> deflection;
};

}
