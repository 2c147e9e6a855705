/*
 * Goes through the scene where the home's music is chosen: turning the discs, hearing a preview,
 * keeping a choice, and closing when a season ends. What is heard, what is stored in the settings
 * and what is shown are checked apart, since a preview must not change the choice. The last tests
 * call the layer's functions for closing times and sorting directly, with master data of their
 * own.
 */
#include "game/app/SceneBase.h"
#include "game/master/music/MusicOptionMaster.h"
#include "game/screens/other/MusicOptionScene.h"
#include "game/screens/other/music/MusicOptionContentNode.h"
#include "game/screens/other/music/MusicOptionLayer.h"
#include "game/userdata/clock/Time.h"
#include "game/userdata/settings/UserSettings.h"
#include "tests/screens/other/OtherScreen.h"
#include "tests/support/Ears.h"
#include "tests/support/Masters.h"

#include <fmt/format.h>

namespace {

using namespace korvan;
using namespace support;

class HomeMusicChoice : public OtherScreen {
protected:
    using OtherScreen::OtherScreen;

    static long now() { return Time::now(); }

    void open()
    {
        auto scene = MusicOptionScene::create(token(), now());
        // The callback holds its own share of the counter instead of pointing into the test, so it
        // stays valid when the scene is destroyed later.
        scene->setGoBackToHomeCallback([homecomings = homecomings] { ++*homecomings; });
        engine::Director::getInstance().pushScene(scene);
        settle();
        wait(0.5f);
    }

    // Taps to the right of the middle, which brings the next disc there, and waits until the turn
    // is over.
    void turn()
    {
        tap(engine::Point(engine::visibleSize().width / 2 + 498, 352));
        wait(0.8f);
    }

    void takePictures()
    {
        open();
        savePicture("music-home");
        turn();
        EXPECT_TRUE(shows("2/5"));
        savePicture("music-new");
        turn();
        savePicture("music-locked");
        turn();
        savePicture("music-season");
        choose("Play at home");
        savePicture("music-chosen");
    }

    std::shared_ptr<int> homecomings = std::make_shared<int>(0); // the last scene outlives the test
};

using WideHomeMusicChoice = Wide<HomeMusicChoice>;

}

TEST_F(HomeMusicChoice, FadesInWithItsDiscs)
{
    // Pushed by hand, because open() waits long enough for the fade to be over.
    engine::Director::getInstance().pushScene(MusicOptionScene::create(token(), now()));
    step();
    auto* disc = findFront<MusicOptionContentNode>()->getChildren().front().get();
    EXPECT_LT(disc->getDisplayedOpacity(), 128);
    wait(0.3f);
    EXPECT_EQ(disc->getDisplayedOpacity(), 255);
}

TEST_F(HomeMusicChoice, LooksAsItShould)
{
    takePictures();
}

TEST_F(WideHomeMusicChoice, LooksAsItShould)
{
    takePictures();
}

TEST_F(HomeMusicChoice, PreviewsWhatIsInTheMiddleAndKeepsWhatIsChosen)
{
    open();
    EXPECT_THAT(Ears::hear(), testing::HasSubstr("menu_origin"));
    EXPECT_TRUE(shows("1/5"));
    turn();
    EXPECT_THAT(Ears::hear(), testing::HasSubstr("menu_harbour"));
    // The second disc is playing, but the stored choice is still the first one until the button is
    // pressed.
    EXPECT_EQ(UserSettings::getMusicOptionMasterId(), "10012");
    choose("Play at home");
    EXPECT_EQ(UserSettings::getMusicOptionMasterId(), "10013");
    EXPECT_TRUE(shows("Playing"));

    turn();
    choose("Locked");
    EXPECT_EQ(UserSettings::getMusicOptionMasterId(), "10013");
    back();
    wait(1);
    EXPECT_EQ(*homecomings, 1);
    // The second turn brought this locked one to the middle, the next was never reached.
    EXPECT_TRUE(UserSettings::getIsPlayMusic("10014")) << "it has been seen";
    EXPECT_FALSE(UserSettings::getIsPlayMusic("10015"));

    // Opens at the chosen music, the second of five, and not where the last visit ended.
    open();
    EXPECT_TRUE(shows("2/5"));
}

TEST_F(HomeMusicChoice, ClosesWithTheSeasonOfItsMusic)
{
    // The doubled braces are fmt's way of writing single ones. The season closes 5 seconds from
    // now, so the 7 seconds waited after opening pass its end.
    Masters::put("schedule", fmt::format(R"([{{ "id": "410000", "open_at": 1, "close_at": {} }}])", now() + 5));
    open();
    wait(7);
    ASSERT_TRUE(answer("dialog_music_schedule_over"));
    EXPECT_EQ(*homecomings, 1);
}

TEST_F(HomeMusicChoice, KnowsTheOrderAndTheEndOfASeason)
{
    constexpr long NOON = 1781092800;
    // The texts show local time, so the zone is fixed. tzset() makes the change take effect.
    setenv("TZ", "UTC", 1);
    tzset();
    Masters::put("schedule", R"([
        { "id": "1", "open_at": 1, "close_at": 1781168700 },
        { "id": "2", "open_at": 1781049600, "interval": 24, "period": 20 },
        { "id": "3", "open_at": 1 },
        { "id": "4", "open_at": 1, "close_at": 2 }
    ])");
    // Noon is that of 2026/6/10. The first schedule closes the next morning. The second opens at
    // midnight for 20 of every 24 hours, hence 20:00, and the closed "4" beside it is passed over.
    // Without an end still to come, the text is empty.
    const std::pair<std::vector<std::string>, std::string> CASES[] = {
        { { "1" }, "Until 2026/6/11 9:05" },
        { { "4", "2" }, "Until 2026/6/10 20:00" },
        { { "3" }, "" },
        { { "4" }, "" },
        { {}, "" },
    };
    for (const auto& [schedules, text] : CASES)
        EXPECT_EQ(MusicOptionLayer::getCloseAtString(schedules, NOON), text);

    Masters::put("music_option", R"([{ "id": "a", "order": 9 }, { "id": "b", "order": 5 }])");
    const auto options = MusicOptionLayer::getSortedMusic(NOON);
    // The higher order comes first, so 9 stands at the top.
    EXPECT_EQ(options.at(0)->getId(), "a");
    EXPECT_EQ(options.at(1)->getId(), "10012") << "equal ones stay as they are listed";
}
