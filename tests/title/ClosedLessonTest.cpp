/*
 * Checks that the gacha lesson doesn't trap the player while maintenance has closed its gacha. One
 * test closes it before the home is reached, the other once the lesson may already lead there. In
 * both, the pupil obeys until the game asks for nothing more, and the home must then take taps.
 */
#include "desktop/pilot/Pupil.h"
#include "game/Openers.h"
#include "game/screens/gacha/GachaTopScene.h"
#include "game/screens/home/HomeScene.h"
#include "game/userdata/UserData.h"
#include "tests/support/Game.h"

#include <gtest/gtest.h>

using namespace korvan;
using namespace support;

namespace {

constexpr char MAINTENANCE_FILE[] = "maintenance/maintenance.json";

struct ClosedLesson : testing::Test {
    ClosedLesson() { game.server.startAs("recruiter"); }

    void closeGacha()
    {
        // Given without a number of times; the first test calls behave() before it expects the
        // lesson to go ahead.
        game.server.script(MAINTENANCE_FILE, fault::answer(R"({"feature": [{"type": "gacha", "master_id": "6"}]})"));
    }

    // Does all that the game asks for, and ends at a home that takes taps.
    testing::AssertionResult endsAtFreeHome()
    {
        while (pupil.obey()) {}
        return testing::AssertionResult(game.isAtHome() && openers::isHomeLayerTouchable());
    }

    Game game;
    desktop::Pupil pupil{ game };
};

}

TEST_F(ClosedLesson, LeavesTheHomeToThePlayerUntilItsGachaIsOpen)
{
    closeGacha();
    ASSERT_TRUE(game.reachHome());
    EXPECT_TRUE(endsAtFreeHome());
    EXPECT_EQ(UserData::getInstance()->getTutorialPage(), 0) << "the lesson has begun";

    game.server.behave();
    // The home is entered anew after the gacha has opened, which gives the lesson its chance to
    // begin.
    HomeScene::returnToHome();
    while (pupil.obey()) {}
    EXPECT_EQ(UserData::getInstance()->getTutorialProgress(), 4);
}

TEST_F(ClosedLesson, LetsThePlayerGoWhenItsGachaClosesMeanwhile)
{
    ASSERT_TRUE(game.reachHome());
    // Closed only after the home was reached, so the pupil is still sent to the gacha and gets
    // stuck there. That is why the next line expects no free home.
    closeGacha();
    EXPECT_FALSE(endsAtFreeHome());
    ASSERT_TRUE(engine::runningSceneAs<GachaTopScene>());
    game.savePicture("gacha-lesson-closed");
    game.back();
    EXPECT_TRUE(endsAtFreeHome());
    game.savePicture("gacha-lesson-closed-home");

    // A second arrival at the home, with the gacha still closed, must not start the lesson again.
    HomeScene::returnToHome();
    EXPECT_TRUE(endsAtFreeHome()) << "the lesson has begun anew, though its gacha is still closed";
}
