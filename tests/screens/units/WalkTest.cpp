#include "tests/support/Game.h"

TEST(UnitBoxWalk, LeadsThroughEverythingThatAPlayerDoesWithUnits)
{
    support::Game game;
    EXPECT_TRUE(game.walk("unit-box"));
}
