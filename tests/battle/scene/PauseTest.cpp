/*
 * Checks the pause menu and the lose screen by tapping through them as a player would. The first
 * test compares the bike's place and the play time before and after a pause, then gives up over a
 * failing connection. The second has a continue refused and resumes the run at its lose screen.
 */
#include "game/battle/hud/BikeFaceNode.h"
#include "game/battle/hud/BikeHudLayer.h"
#include "game/battle/ride/BikeActionController.h"
#include "game/battle/ride/BikeMapSequence.h"
#include "tests/support/LosingScreen.h"
#include "tests/support/isAtHomeOrMap.h"

using namespace korvan;
using namespace support;
using enum BikeSceneState;

namespace {

constexpr engine::Point MENU_BUTTON{ 1098, 600 };

class Pause : public testing::Test, protected LosingScreen {
protected:
    void choose(std::string_view text)
    {
        ASSERT_TRUE(tapText(text)) << text;
        wait(0.4f);
    }

    float bikePlace() const { return ride().getMapSequence().getCurrentPosition(); }
};

}

TEST_F(Pause, TheMenuHoldsTheRunUntilThePlayerRidesOnOrGivesUp)
{
    ASSERT_TRUE(fight("10102"));
    wait(1);
    tap(MENU_BUTTON);
    ASSERT_TRUE(scene().isPaused());
    const float place = bikePlace(), clock = state.getTotalPlayTime();
    wait(1);
    savePicture("battle-paused");

    choose("Give up");
    back(); // closes the question, not the menu
    wait(2);
    choose("Ride on");
    // The count-down is still running here, 0.4 seconds after the tap, and the run must not have
    // moved yet. The wait below takes it past the end.
    EXPECT_EQ(bikePlace(), place);
    EXPECT_EQ(state.getTotalPlayTime(), clock);
    wait(1.3f);
    ASSERT_FALSE(scene().isPaused());
    EXPECT_FALSE(state.getPause());
    EXPECT_NE(bikePlace(), place);
    savePicture("battle-unpaused");

    allowInLog("");
    // Cuts off the first report of the end only, so the retry that is confirmed below gets
    // through.
    server.script("quest/end", fault::cut(), 1);
    tap(MENU_BUTTON);
    choose("Give up");
    choose("Yes");
    EXPECT_TRUE(layers().hud->getFaceNodes().front()->isVisible());
    ASSERT_TRUE(answer("dialog_retry_or_go_top", "Yes"));
    ASSERT_TRUE(waitUntil(isAtHomeOrMap));
    EXPECT_EQ(json::dump(server.arrivals("quest/end").back().params()).find("\"win\""), std::string::npos);
    EXPECT_EQ(state.load(), "");
    EXPECT_FALSE(state.getPause());
}

TEST_F(Pause, ARefusedContinueCostsNothingAndLeadsBackToTheLoseScreen)
{
    allowInLog("");
    ASSERT_TRUE(fight("10102"));
    // Without this section the player has nothing to pay the continue with, and the server refuses
    // it.
    server.editPlayer([](server::Player& player) { player.sections.erase("hard_currency"); });
    ASSERT_TRUE(lose());
    continueRun();
    ASSERT_TRUE(answer("OK"));
    savePicture("battle-continue-refused");
    ASSERT_TRUE(answer("(code ", "No"));
    EXPECT_EQ(trail, "title");

    ASSERT_TRUE(resume() && waitForState(LoseDialog));
    // The refused attempt must not be counted in the resumed run.
    EXPECT_EQ(state.getContinueCount(), 0);
    giveUp();
    EXPECT_TRUE(waitUntil(isAtHomeOrMap));
}
