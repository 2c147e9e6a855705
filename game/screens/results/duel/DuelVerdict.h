#pragma once

#include "game/screens/results/duel/DuelRecords.h"

namespace korvan {

// How the medals move after a duel. The server has settled every count; this tells which way leads from the old counts
// to the new ones.
struct DuelVerdict {
    using Silver = SilverMove;

    bool isWin = false;
    bool snatchesGold = false; // before the silver
    bool discardsGold = false; // the winner has no room for it
    Silver silver = Silver::GET_ONE;
    bool discardsSilver = false;
    bool turnsSilverToGold = false;
    bool isUserGradeUp = false;
    bool isEnemyGradeUp = false;

    bool operator==(const DuelVerdict&) const = default;
};

// The records must be complete.
DuelVerdict judgeDuel(const DuelRecords& duel);

}
