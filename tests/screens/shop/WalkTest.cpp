#include "tests/support/Game.h"

TEST(ShopWalk, BuysAllThatTheShopSells)
{
    support::Game game;
    EXPECT_TRUE(game.walk("shop"));
}
