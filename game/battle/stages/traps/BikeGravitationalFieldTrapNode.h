#pragma once

#include "game/battle/stages/traps/BikeTrapNode.h"

namespace korvan {

// A field that slows the bike and drains the party: the deeper the bike is inside, the faster. A ride straight through
// costs about half of the HP with which it began, and no ride costs more.
class BikeGravitationalFieldTrapNode : public BikeTrapNode {
public:
    static constexpr float RADIUS = 200;
    static constexpr float SLOWEST = 0.1f; // the share of its speed that the bike keeps at the centre
    static constexpr float SOUND_RANGE = 1000;

    void place(engine::Point cell, int parameter) override;
    void slide(float dx) override;
    void meet(TrapContact&) override {}

private:
    void move(const TrapFrame& frame) override;
    void glow(bool isInside, float dt);
    void drain(float distance, const TrapFrame& frame);

    std::optional<float> maximumDamage; // fixed as the bike enters
    float totalDamage = 0;
    float lastDistance = RADIUS;
    float brightness = 0;
    std::optional<bool> showsHit;
};

}
