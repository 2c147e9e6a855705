#include "tests/support/Game.h"

// On the wide display, as is the raids' walk; most others are on the normal one.
TEST(UnitBoxWalk, LeadsThroughEverythingThatAPlayerDoesWithUnits)
{
    support::Game game(support::WIDE_DISPLAY);
    EXPECT_TRUE(game.walk("unit-box"));
}
