#include "tests/support/Game.h"

TEST(GrowthWalk, LeadsAUnitToItsNextForm)
{
    support::Game game;
    EXPECT_TRUE(game.walk("growth-evolve"));
}

TEST(GrowthWalk, FeedsUnitsToOthersUntilTheyAreAtTheirEnd)
{
    support::Game game;
    EXPECT_TRUE(game.walk("growth"));
}

TEST(GrowthWalk, TeachesAnApprenticeToEvolve)
{
    support::Game game;
    EXPECT_TRUE(game.walk("evolve-lesson"));
}
