/*
 * Walks through the museum of unit stories and profiles as a player would, starting from the home
 * screen. The tests follow a story from the list through the novel to its single payment, and
 * check that back leads to the right layer. Each runs on both display sizes.
 */
#include "game/screens/quest/MuseumMenuLayer.h"
#include "game/screens/quest/menus/MuseumUnitNovelListLayer.h"
#include "game/screens/story/NovelLayer.h"
#include "game/screens/units/UnitNovelRewardConfirmDialog.h"
#include "game/screens/units/UnitProfileTopScene.h"
#include "game/userdata/UserData.h"
#include "tests/support/HubScreen.h"

namespace {

using namespace korvan;

class Museum : public testing::TestWithParam<engine::Size> {
protected:
    // The server's side is prepared before the screen is entered, so home is loaded with
    // everything unlocked and two stories released.
    void openFromHome()
    {
        screen.unlockEverything();
        screen.releaseStories({ "1", "3" });
        screen.enter();
        screen.push(homeTags::SMARTPHONE);
        choose("Unit memories");
    }

    void choose(const char* row)
    {
        EXPECT_TRUE(screen.tapText(row)) << row;
        screen.wait(1);
    }

    void goBack()
    {
        screen.back();
        screen.wait(1);
    }

    support::HubScreen screen{ GetParam() };
};

}

TEST_P(Museum, AStoryIsPaidOnceAndLeavesTheList)
{
    openFromHome();
    auto* museum = screen.findFront<MuseumMenuLayer>();
    ASSERT_TRUE(museum);
    EXPECT_EQ(museum->getUnitNovelBadgeCount(), 2);
    screen.savePicture("museum");

    choose("Unit stories");
    auto* list = screen.findFront<MuseumUnitNovelListLayer>();
    ASSERT_TRUE(list);
    EXPECT_EQ(list->getItemCount(), 2);
    screen.savePicture("museum-stories");

    const auto gems = UserData::getInstance()->getHC();
    // The place is kept for two quick taps, which must start and pay the story once.
    const engine::Point story = screen.centerOf(*screen.findText("Never Late"));
    screen.tap(story);
    screen.tap(story);
    ASSERT_TRUE(screen.waitUntil([&] { return screen.findFront<NovelLayer>(); }));
    // The condition does the work itself: each time it is asked it taps the novel onward, until
    // the story's title has gone from the list.
    EXPECT_TRUE(screen.waitUntil([&] {
        if (screen.findFront<NovelLayer>())
            screen.tap(engine::visibleSize().center());
        return !screen.shows("Never Late");
    }));
    screen.wait(1);
    screen.savePicture("museum-story-read");
    EXPECT_TRUE(screen.shows("What the Tide Brought")) << "released meanwhile";
    // Still two: the story that was read has left, and another one was released in its place.
    EXPECT_EQ(list->getItemCount(), 2);
    EXPECT_EQ(UserData::getInstance()->getHC(), gems + 1);
    EXPECT_EQ(screen.server.arrivals("unit_novel/read").size(), 1u);

    // A long hold shows the reward, where a tap would start the story.
    screen.hold(screen.centerOf(*screen.findText("A Lamp of One's Own")), 1);
    screen.wait(0.5f);
    EXPECT_TRUE(screen.findFront<UnitNovelRewardConfirmDialog>());
    screen.savePicture("museum-reward");
    // One step back closes the reward, the next one the list.
    goBack();
    goBack();
    EXPECT_FALSE(screen.findFront<MuseumUnitNovelListLayer>());
    // The museum stayed beneath the list all along, so the pointer from the start still serves.
    // Its badge is gone, though two unread stories were listed.
    EXPECT_EQ(museum->getUnitNovelBadgeCount(), 0);
}

TEST_P(Museum, StaysWhileItsStoryIsOnTheWay)
{
    openFromHome();
    choose("Unit stories");
    ASSERT_TRUE(screen.tapText("Never Late"));
    // Pressed right after the tap, while the novel is still coming. It must neither stop the novel
    // nor close the list beneath.
    screen.back();
    ASSERT_TRUE(screen.waitUntil([&] { return screen.findFront<NovelLayer>(); }));
    EXPECT_TRUE(screen.waitUntil([&] {
        screen.tap(engine::visibleSize().center());
        return !screen.findFront<NovelLayer>();
    }));
    EXPECT_TRUE(screen.findFront<MuseumUnitNovelListLayer>());
}

TEST_P(Museum, LeadsToTheProfileBookAndIsThereAfterwards)
{
    openFromHome();
    choose("Unit profiles");
    EXPECT_TRUE(engine::runningSceneAs<UnitProfileTopScene>());
    goBack();
    // The profile book is a scene of its own, so coming back has to bring the museum layer up
    // again, and its rows must still work.
    EXPECT_FALSE(engine::runningSceneAs<UnitProfileTopScene>());
    ASSERT_TRUE(screen.findFront<MuseumMenuLayer>());
    screen.savePicture("museum-after-book");
    choose("Unit stories");
    EXPECT_TRUE(screen.findFront<MuseumUnitNovelListLayer>());
}

INSTANTIATE_TEST_SUITE_P(Display, Museum, testing::Values(support::NORMAL_DISPLAY, support::WIDE_DISPLAY),
    [](auto display) { return display.param.width > 1200 ? "Wide" : "Normal"; });
