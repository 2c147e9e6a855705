#pragma once

#include "game/master/skills/vocabulary/SkillComponentType.h"

#include <optional>

namespace korvan {

class Flight;
class Knockback;
class Travel;
struct BikeRide;

// A fever flies the bike to a stretch of road full of spheres. The chain earns one at each of its marks, and items
// bring more.
class Fever {
public:
    Fever(BikeRide& ride, Travel& travel, Flight& flight, Knockback& knockback)
        : ride(ride)
        , travel(travel)
        , flight(flight)
        , knockback(knockback)
    {
    }

    // Items
    void startFever(SkillComponentType item);
    void startRestoreFever();
    bool isItemWaiting() const { return feverItemRequested || raidFeverItemRequested; }
    // An item or the chain will start one as soon as the bike can.
    bool isDue() const { return isItemWaiting() || shouldStartFeverByChain(); }

    void updateStartFeverMode();
    // In a run that was saved inside a fever.
    void resume();
    void updateFeverFlight(float dt);
    void updateFinishFeverMode();
    void updateRemainingFeverTime();

private:
    std::optional<int> shouldStartFeverByChain() const;
    void startFeverFlight();

    BikeRide& ride;
    Travel& travel;
    Flight& flight;
    Knockback& knockback;
    bool feverItemRequested = false;
    bool raidFeverItemRequested = false;
    int feverRangeIndex = 0;
};

}
