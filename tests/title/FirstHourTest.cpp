#include "tests/support/Game.h"

#include <gtest/gtest.h>

TEST(FirstHour, LeadsThroughEveryLessonToAFreeHome)
{
    support::Game game;
    EXPECT_TRUE(game.walk("first-hour"));
}
