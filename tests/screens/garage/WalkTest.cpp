/*
 * Starts a game and expects its "garage" walk to succeed.
 */
#include "tests/support/Game.h"

TEST(GarageWalk, LeadsThroughEverythingThatAPlayerDoesWithBikes)
{
    support::Game game;
    EXPECT_TRUE(game.walk("garage"));
}
