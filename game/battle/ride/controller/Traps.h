#pragma once

#include "game/master/stages/TrapMaster.h"

#include <functional>

namespace korvan {

class Chain;
class Invincibility;
struct BikeRide;

// What the traps on the road do to the bike: throw it up, hurt it, or pull at it.
class Traps {
public:
    Traps(BikeRide& ride, Chain& chain, Invincibility& invincibility)
        : ride(ride)
        , chain(chain)
        , invincibility(invincibility)
    {
    }

    void checkTrapCollisions(float dt);
    // Once thrown up, the bike first has to stand again.
    void endBounce() { bounced = false; }

    void onGravitationalFieldDamage(int damage);
    void updateGravitationalFieldSound();

private:
    void bounceOff(TrapMaster::Type trap);
    void sufferTrap(const std::function<void()>& report, const char* logged);

    BikeRide& ride;
    Chain& chain;
    Invincibility& invincibility;
    bool bounced = false;
};

}
