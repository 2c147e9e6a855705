#pragma once

namespace korvan {

struct BikeRide;

// The item's magnet draws every sphere to the bike. That of the bike's parts draws the rest of a group after the first
// that it touches. Each ends the other.
class Magnets {
public:
    explicit Magnets(BikeRide& ride)
        : ride(ride)
    {
    }

    void startMagnet();
    void execRubMagnetByBikePartsSkill(float seconds);
    void update();

private:
    void stopMagnet();
    void stopRubMagnet();

    BikeRide& ride;
    float magnetTime = 0;
    float rubMagnetLeft = 0;
};

}
