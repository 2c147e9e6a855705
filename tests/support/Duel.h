#pragma once

#include "game/screens/results/duel/DuelVerdict.h"

namespace support {

// A settled duel of the sample's event, as its records tell it. In the first grade a board has two silver medals and no
// gold one; in the second three and one.
struct Duel {
    struct Side {
        int result;
        int silver = 0;
        int gold = 0;
        int silverAfter = 0;
        int goldAfter = 0;
        int grade = 1;
        int gradeAfter = 1;
        int wins = 0;
    };

    // Stores them in DeathPartyResult and the player's data, which must be there.
    void settle() const;

    Side my;
    Side other;
    bool isHost = false;
    bool isTie = false;
};

}
