/*
 * Checks the rules that turn the records of a settled duel into a verdict on the medals, without
 * opening a screen. Each case settles a duel, takes the records it has left and has them judged.
 * The verdict is then compared with the expected one field by field.
 */
#include "game/screens/results/duel/DuelVerdict.h"
#include "tests/support/Device.h"
#include "tests/support/Duel.h"
#include "tests/support/Masters.h"

#include <gtest/gtest.h>

using namespace korvan;
using Silver = DuelVerdict::Silver;

// The second grade of the sample: twelve pieces of silver and one gold medal are full.
TEST(DuelVerdict, TellsHowTheMedalsMove)
{
    support::Masters::loadSample();
    support::Device device;
    device.signIn();
    enum { NONE, WIN, LOSE, GAVE_UP, TIME_UP, CLOSED, DECLINED };

    // A snatch moves up to four pieces: 5 and 6 become 9 and 2, and a loser with just three loses
    // those. When the same step swaps the two boards, as 4 and 8 becoming 8 and 4, a reverse is
    // expected instead.
    const struct {
        const char* name;
        // After the outcome come the silver pieces and gold medals before the duel, then both
        // after it, then the grade before and after.
        support::Duel duel;
        // Fields that a case does not name keep their defaults, so it also states what must not
        // happen.
        DuelVerdict verdict;
    } cases[] = {
        { "the loser has no silver", { { WIN, 4, 0, 8 }, { LOSE } }, { .isWin = true, .silver = Silver::GET_ONE } },
        { "a medal passes", { { WIN, 5, 0, 9 }, { LOSE, 6, 0, 2 } }, { .isWin = true, .silver = Silver::SNATCH } },
        { "so do three pieces", { { WIN, 0, 0, 4 }, { LOSE, 3 } }, { .isWin = true, .silver = Silver::SNATCH } },
        { "four more turn the boards", { { WIN, 4, 0, 8 }, { LOSE, 8, 0, 4 } },
            { .isWin = true, .silver = Silver::REVERSE } },
        { "and one becomes gold", { { WIN, 4, 0, 8, 1 }, { LOSE, 12, 0, 4 } },
            { .isWin = true, .silver = Silver::REVERSE, .turnsSilverToGold = true } },
        { "no room for silver", { { WIN, 12, 1, 12, 1 }, { LOSE, 4 } },
            { .isWin = true, .silver = Silver::SNATCH, .discardsSilver = true } },
        { "a full row becomes gold", { { WIN, 12, 0, 0, 1 }, { LOSE } },
            { .isWin = true, .silver = Silver::GET_ONE, .turnsSilverToGold = true } },
        { "gold passes first", { { WIN, 4, 0, 8, 1 }, { TIME_UP, 4, 1 } },
            { .isWin = true, .snatchesGold = true, .silver = Silver::SNATCH } },
        { "no room for gold", { { WIN, 4, 1, 8, 1 }, { LOSE, 4, 1 } },
            { .isWin = true, .snatchesGold = true, .discardsGold = true, .silver = Silver::SNATCH } },
        { "they never opened it", { { WIN, 7, 0, 8 }, { CLOSED, 12 } },
            { .isWin = true, .silver = Silver::GET_PIECE } },
        { "they declined, and it is full", { { WIN, 12, 0, 12 }, { DECLINED } },
            { .isWin = true, .silver = Silver::GET_PIECE, .discardsSilver = true } },
        { "a new grade", { { WIN, 12, 0, 0, 0, 1, 2 }, { LOSE } },
            { .isWin = true, .silver = Silver::GET_ONE, .turnsSilverToGold = true, .isUserGradeUp = true } },
        { "the opponent's new grade", { { LOSE, 4 }, { WIN, 8, 1, 12, 1 } },
            { .silver = Silver::SNATCH, .isEnemyGradeUp = true } },
        { "both gave up", { { GAVE_UP, 4 }, { GAVE_UP, 4, 0, 8 } }, { .silver = Silver::SNATCH } },
    };
    for (const auto& [name, duel, verdict] : cases) {
        SCOPED_TRACE(name);
        duel.settle();
        const auto records = DuelRecords::take();
        // Each case needs complete records, and the first one without them ends the whole test.
        ASSERT_TRUE(records.areComplete());
        const DuelVerdict judged = judgeDuel(records);
        // A field added to DuelVerdict needs its own line here, or no case will check it.
        EXPECT_EQ(judged.isWin, verdict.isWin);
        EXPECT_EQ(judged.silver, verdict.silver);
        EXPECT_EQ(judged.snatchesGold, verdict.snatchesGold);
        EXPECT_EQ(judged.discardsGold, verdict.discardsGold);
        EXPECT_EQ(judged.discardsSilver, verdict.discardsSilver);
        EXPECT_EQ(judged.turnsSilverToGold, verdict.turnsSilverToGold);
        EXPECT_EQ(judged.isUserGradeUp, verdict.isUserGradeUp);
        EXPECT_EQ(judged.isEnemyGradeUp, verdict.isEnemyGradeUp);
    }
}
