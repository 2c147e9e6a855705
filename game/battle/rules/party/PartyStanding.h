#pragma once

#include "game/base/saturatingInt.h"

namespace korvan {

// How the party stands at one moment: the four numbers that trigger leader skills.
struct PartyStanding {
    int maxHp = 1;
    float hp = 0;
    int chain = 0;
    int combo = 0;

    int wholeHp() const { return saturatingInt(hp); }
};

}
