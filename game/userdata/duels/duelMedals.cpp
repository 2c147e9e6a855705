/*
 * Settles a duel in two steps: it chooses how silver moves, then applies that to copies of both
 * players' medals.
 */
#include "game/userdata/duels/duelMedals.h"

#include <algorithm>
#include <utility>

namespace korvan {

SilverMove chooseSilverMove(const DuelMedals& winner, const DuelMedals& loser, bool isByDefault)
{
    if (isByDefault)
        return SilverMove::GET_PIECE;
    // A winner with 1 piece and a loser with 5 are just far enough apart: 5 - 1 = 4.
    if (loser.silver - winner.silver >= DuelMedals::PIECES)
        return SilverMove::REVERSE;
    return loser.silver < 1 ? SilverMove::GET_ONE : SilverMove::SNATCH;
}

DuelOutcome moveMedals(
    DuelMedals winner, DuelMedals loser, const DuelMedals& full, bool isByDefault, bool turnsSilverToGold)
{
    const SilverMove move = chooseSilverMove(winner, loser, isByDefault);
    if (loser.gold > 0) {
        --loser.gold;
        winner.gold = std::min(winner.gold + 1, full.gold);
    }

    int gained = move == SilverMove::GET_PIECE ? 1 : DuelMedals::PIECES;
    if (move == SilverMove::REVERSE) {
        std::swap(winner.silver, loser.silver);
        // Takes off the four that are added below, so that these too can turn to gold: 2 against 7
        // leaves 3, then 7.
        winner.silver -= gained;
    } else if (move == SilverMove::SNATCH) {
        // A loser with 3 pieces drops to 0, yet the winner gains 4.
        loser.silver = std::max(loser.silver - gained, 0);
    }

    if (turnsSilverToGold && !isByDefault && winner.gold < full.gold) {
        ++winner.gold;
        gained = 0;
    }
    winner.silver = std::min(winner.silver + gained, full.silver);
    return { winner, loser };
}

}
