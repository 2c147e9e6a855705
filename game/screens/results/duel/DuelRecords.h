#pragma once

#include "game/userdata/duels/DeathPartyCurrent.h"
#include "game/userdata/duels/duelMedals.h"

namespace korvan {

class DeathPartyStatus;

enum class DeathPartyResultSide { MY, ENEMY };

// A duel and the player's standing, as they were before the result and as they are now. A result shows the difference.
struct DuelRecords {
    using enum DeathPartyCurrent::Result;

    struct Standing {
        int grade = 0;
        int silver = 0; // in pieces
        int gold = 0;
        int wins = 0; // in a row

        DuelMedals getMedals() const { return { silver, gold }; }
    };

    static constexpr int PIECES = DuelMedals::PIECES;

    // Those that DeathPartyResult has kept, and those of the player's data.
    static DuelRecords take();
    bool areComplete() const { return beforeCurrent && beforeStatus && current && status; }

    // Whoever hasn't won has lost to the opponent, even when nobody has won.
    bool isWin() const;
    // Against an opponent who never rode.
    bool isWinByDefault() const;

    Standing getBefore(DeathPartyResultSide side) const;
    // What completes a grade of this duel's table, as a standing of that grade.
    Standing getFull(int grade) const;

    std::shared_ptr<DeathPartyCurrent> beforeCurrent;
    std::shared_ptr<DeathPartyStatus> beforeStatus;
    std::shared_ptr<DeathPartyCurrent> current;
    std::shared_ptr<DeathPartyStatus> status;
};

}
