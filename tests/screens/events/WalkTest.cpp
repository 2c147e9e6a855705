/*
 * Runs two named walks, each in a game of its own, and passes when the walk returns true.
 */
#include "tests/support/Game.h"

TEST(EventsWalk, LeadsFromAKeyToARideForPointsAndTheirReward)
{
    support::Game game;
    EXPECT_TRUE(game.walk("events"));
}

TEST(RankingsWalk, LeadsFromARideToTheDeckOfAPassedRider)
{
    support::Game game;
    EXPECT_TRUE(game.walk("rankings"));
}
