/*
 * Walks the whole quest route by touch and expects success.
 */
#include "tests/support/Game.h"

TEST(QuestWalk, LeadsByTouchAloneFromTheHomeIntoARideAndBackToTheMap)
{
    support::Game game;
    EXPECT_TRUE(game.walk("quest"));
}
