#include "tests/support/Game.h"

TEST(EventsWalk, LeadsFromAKeyToARideForPointsAndTheirReward)
{
    support::Game game;
    EXPECT_TRUE(game.walk("events"));
}
