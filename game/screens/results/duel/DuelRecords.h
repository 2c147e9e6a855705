#pragma once

#include <memory>

namespace korvan {

class DeathPartyCurrent;
class DeathPartyStatus;

enum class DeathPartyResultSide { MY, ENEMY };

// A duel and the player's standing, as they were before the result and as they are now. A result shows the difference.
struct DuelRecords {
    enum Result { NONE, WIN, LOSE, GAVE_UP, TIME_UP, CLOSED, DECLINED };

    struct Standing {
        int grade = 0;
        int silver = 0; // in pieces, four of which are a medal
        int gold = 0;
        int wins = 0; // in a row
    };

    static constexpr int PIECES = 4;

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
