#include "tests/support/Game.h"

TEST(GachaWalk, DrawsScratchesAndExchanges)
{
    support::Game game;
    EXPECT_TRUE(game.walk("gacha"));
}
