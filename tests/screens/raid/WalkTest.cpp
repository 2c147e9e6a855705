#include "tests/support/Game.h"

TEST(RaidWalk, TheFirstVisitLeadsIntoABattleAndACallForHelpIntoAnother)
{
    support::Game game;
    EXPECT_TRUE(game.walk("raid"));
}
