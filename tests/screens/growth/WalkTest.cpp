/*
 * Replays recorded walks through evolving, enhancing and their lessons, each in a game of its own.
 */
#include "game/master/owned/Unit2.h"
#include "game/userdata/UserData.h"
#include "tests/support/Game.h"

TEST(GrowthWalk, LeadsAUnitToItsNextForm)
{
    support::Game game;
    EXPECT_TRUE(game.walk("growth-evolve"));
}

TEST(GrowthWalk, FeedsUnitsToOthersUntilTheyAreAtTheirEnd)
{
    support::Game game;
    EXPECT_TRUE(game.walk("growth"));
}

TEST(GrowthWalk, TeachesAnApprenticeToEvolve)
{
    support::Game game;
    EXPECT_TRUE(game.walk("evolve-lesson"));
}

TEST(GrowthWalk, TheLessonLendsAUnitAndGivesItGrown)
{
    support::Game game;
    EXPECT_TRUE(game.walk("enhance-lesson"));
    EXPECT_EQ(korvan::UserData::getInstance()->getTutorialProgress(), 5);
    // Looks at the last unit in the box, so the lesson's gift has to be the latest one added.
    EXPECT_GT(korvan::UserData::getInstance()->getUnitBox().back()->getLevel(), 1);
}
