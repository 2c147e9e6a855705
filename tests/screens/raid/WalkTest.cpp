#include "tests/support/Game.h"

TEST(RaidWalk, TheFirstVisitLeadsIntoABattleAndACallForHelpIntoAnother)
{
    support::Game game;
    game.allowInLog("raidResultScene");
    EXPECT_TRUE(game.walk("raid"));
}
