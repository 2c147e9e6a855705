// How medals change hands in a duel. The server settles duels by these rules, and their results are drawn by them.
#pragma once

namespace korvan {

// What a player holds towards the next grade. Silver is counted in pieces, four of which are a medal.
struct DuelMedals {
    static constexpr int PIECES = 4;

    bool operator==(const DuelMedals&) const = default;

    int silver = 0;
    int gold = 0;
};

enum class SilverMove {
    GET_ONE, // a whole medal, which the loser didn't have
    GET_PIECE, // for a win by default
    SNATCH, // a medal of the loser's
    REVERSE, // both rows change places
};

SilverMove chooseSilverMove(const DuelMedals& winner, const DuelMedals& loser, bool isByDefault);

struct DuelOutcome {
    DuelMedals winner;
    DuelMedals loser;
};

// `full` is what completes the grade of both, beyond which medals are lost. With `turnsSilverToGold` the winner's new
// silver medal becomes a gold one, if there is room for it.
DuelOutcome moveMedals(
    DuelMedals winner, DuelMedals loser, const DuelMedals& full, bool isByDefault, bool turnsSilverToGold);

}
