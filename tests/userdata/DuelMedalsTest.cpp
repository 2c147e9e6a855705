/*
 * Checks how moveMedals() shares out medals after a duel, from a table with both sides before and
 * after.
 */
#include "game/userdata/duels/duelMedals.h"

using namespace korvan;

TEST(DuelMedals, ChangeHandsWithinWhatAGradeHolds)
{
    constexpr DuelMedals FULL{ 12, 3 };
    constexpr bool BY_DEFAULT = true, TO_GOLD = true;
    // Silver stands before gold. The winner gains 4 silver and any gold that the loser gives up,
    // within FULL: 11 and 3 become 12 and 3, while the loser still drops from 8 and 1 to 4 and 0.
    // By default the winner gains 1 silver and the loser keeps all. With silver turned to gold,
    // one gold replaces the 4 silver if there is room.
    const struct {
        const char* name;
        DuelMedals winner, loser;
        bool isByDefault, turnsSilverToGold;
        DuelMedals winnerAfter, loserAfter;
    } duels[] = {
        { "nothing to take", { 0, 0 }, { 0, 0 }, false, false, { 4, 0 }, { 0, 0 } },
        { "a silver medal", { 4, 0 }, { 5, 0 }, false, false, { 8, 0 }, { 1, 0 } },
        { "a piece of one", { 0, 0 }, { 3, 0 }, false, false, { 4, 0 }, { 0, 0 } },
        { "the whole row", { 1, 0 }, { 5, 0 }, false, false, { 5, 0 }, { 1, 0 } },
        { "a gold medal too", { 0, 0 }, { 0, 2 }, false, false, { 4, 1 }, { 0, 1 } },
        { "no room", { 11, 3 }, { 8, 1 }, false, false, { 12, 3 }, { 4, 0 } },
        { "by default", { 0, 0 }, { 8, 0 }, BY_DEFAULT, TO_GOLD, { 1, 0 }, { 8, 0 } },
        { "silver turns to gold", { 4, 2 }, { 4, 0 }, false, TO_GOLD, { 4, 3 }, { 0, 0 } },
        { "no room for that gold", { 4, 3 }, { 4, 0 }, false, TO_GOLD, { 8, 3 }, { 0, 0 } },
    };
    for (const auto& duel : duels) {
        const DuelOutcome after = moveMedals(duel.winner, duel.loser, FULL, duel.isByDefault, duel.turnsSilverToGold);
        EXPECT_EQ(after.winner, duel.winnerAfter) << duel.name;
        EXPECT_EQ(after.loser, duel.loserAfter) << duel.name;
    }
}
