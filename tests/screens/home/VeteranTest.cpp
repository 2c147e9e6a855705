/*
 * Replays the walk named "veteran" and expects it to succeed.
 */
#include "tests/support/Game.h"

TEST(Veteran, IsWhomAWalkStartsAsByItsFirstLine)
{
    support::Game game;
    EXPECT_TRUE(game.walk("veteran"));
}
