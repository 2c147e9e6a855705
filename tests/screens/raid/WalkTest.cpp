/*
 * Plays the raid walk on a wide display, expecting success.
 */
#include "tests/support/Game.h"

TEST(RaidWalk, TheFirstVisitLeadsIntoABattleAndACallForHelpIntoAnother)
{
    support::Game game(support::WIDE_DISPLAY);
    EXPECT_TRUE(game.walk("raid"));
}
