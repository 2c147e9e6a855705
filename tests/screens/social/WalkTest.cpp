#include "tests/support/Game.h"

TEST(SocialWalk, AllOfItIsReachedFromTheHome)
{
    support::Game game;
    EXPECT_TRUE(game.walk("friends"));
}
