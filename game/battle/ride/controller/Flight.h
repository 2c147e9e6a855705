#pragma once

namespace korvan {

class Invincibility;
class Travel;
struct BikeRide;

// The flights that items bring: high over the road for some seconds, or a short one at the bike's own height.
class Flight {
public:
    Flight(BikeRide& ride, Travel& travel, Invincibility& invincibility)
        : ride(ride)
        , travel(travel)
        , invincibility(invincibility)
    {
    }

    void startFlight();
    void updateNormalFlight(float dt);

    void startFlightMini();
    // True when it is over.
    bool updateMiniFlight(float dt);
    float currentMiniFlightRate() const;

    // Drops the bike back on the road, also after a fever's flight.
    void onFlightCompleted();

private:
    BikeRide& ride;
    Travel& travel;
    Invincibility& invincibility;
    float flightStartY = 0;
    float miniFlightFlown = 0;
};

}
