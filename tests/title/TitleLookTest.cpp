/*
 * Walks the start-up on a normal and on a wide display, then looks at the title screen of four
 * titles with and without a loading message. One game lives through a whole test, so the loop
 * sends the same game back to the title for each id.
 */
#include "game/Openers.h"
#include "game/title/look/TitleView.h"
#include "game/title/scene/OpeningScene.h"
#include "game/userdata/settings/UserSettings.h"
#include "tests/support/Game.h"

using namespace korvan;
using namespace support;

namespace {

class OnDisplay : public testing::TestWithParam<bool> {
protected:
    Game game{ GetParam() ? WIDE_DISPLAY : NORMAL_DISPLAY };
};

TEST_P(OnDisplay, AFirstStartLeadsFromTheSplashToTheHomesBoard)
{
    ASSERT_TRUE(game.walk("first-start"));
    EXPECT_TRUE(game.isAtHome());
}

TEST_P(OnDisplay, EachTitleShowsItsOwnLogoOnly)
{
    const std::map<std::string, int> logos{ { "11", 4 }, { "12", 33 }, { "13", 4 }, { "16", 26 } };
    for (const auto& [titleId, logo] : logos) {
        UserSettings::setCurrentShownTitle(titleId);
        game.step();
        openers::returnToTitle();
        game.wait(0.4f);
        ASSERT_TRUE(game.reachTitle());
        game.wait(titleId == "13" ? 27.3f : 1.8f);
        game.savePicture("title-" + titleId);

        // A logo that was never made counts as hidden. For title 16, tag 26 must be visible while
        // 4 and 33 are absent or invisible.
        for (int tag : { 4, 26, 33 })
            EXPECT_EQ(game.find({ tag }) && game.find({ tag })->isVisible(), tag == logo) << titleId << " " << tag;

        game.title()->getView()->hideStartButton();
        game.title()->getView()->setLoadingMessage("Updating data", 0.6f, false);
        game.wait(1.1f);
        EXPECT_TRUE(game.shows("Updating data.."));
        game.savePicture("title-" + titleId + "-loading");
    }
}

INSTANTIATE_TEST_SUITE_P(Title, OnDisplay, testing::Bool());

}
