// Memories: how they are gained, and the sections that they open.
#include "game/assets/assetPath.h"
#include "game/platform/sound/BgmEngine.h"
#include "game/screens/quest/KiokuGetScene.h"
#include "game/screens/quest/MainStoryManager.h"
#include "game/screens/quest/QuestMenuLayer.h"
#include "game/screens/quest/QuestSupporterLayer.h"
#include "game/screens/quest/world/KiokuSectionDialog.h"
#include "game/screens/quest/world/KiokuSectionListLayer.h"
#include "game/screens/quest/world/KiokuSectionListScene.h"
#include "game/screens/quest/world/MainSectionNode.h"
#include "game/screens/quest/world/SectionScene.h"
#include "game/screens/quest/world/SectionSelectLayer.h"
#include "game/userdata/UserData.h"
#include "game/userdata/quests/UnlockSection.h"
#include "game/userdata/settings/UserSettings.h"
#include "tests/support/GameCalls.h"
#include "tests/support/OnlineScreen.h"

namespace {

using namespace korvan;
using engine::runningSceneAs;
using State = MainSectionNode::State;
namespace fault = server::fault;

constexpr char UNLOCK[] = "kioku/unlock_section";
// Tag by which the arrow to the previous page is looked up in the list layer.
constexpr int PREVIOUS_PAGE = 12;

class Memories : public testing::TestWithParam<engine::Size> {
protected:
    // Marks the introduction as read, so that it doesn't come between the test and the map. The
    // screen member already exists when this runs.
    Memories() { UserSettings::setReadNewStoryTutorialNovel(MainStoryManager::WORLD_MEMORY_NOVEL); }

    // Changes the player on the server, then fetches the user data so that the device knows too.
    // Quests are added as not yet played, and an empty list leaves those from an earlier call
    // alone.
    void hold(int memories, const std::vector<std::string>& openQuests)
    {
        screen.server.editPlayer([&](server::Player& player) {
            player.row("user_kioku").set("current_kioku", memories);
            for (const std::string& id : openQuests)
                player.open("quest_book", "b", id).set("a", "not_played");
        });
        support::call("user_data");
    }

    // Of the world before the lights, whose second section asks for five memories.
    void showMap()
    {
        auto* story = MainStoryManager::getInstance();
        story->setSelectScenarioId("12");
        story->setSelectChapterId("1200");
        // Left empty so that no section is chosen beforehand.
        story->setSelectSectionId("");
        story->showSectionScene();
        screen.wait(1.2f);
        // A failed ASSERT leaves this helper and not the test, which would go on without the map.
        ASSERT_TRUE(runningSceneAs<SectionScene>());
    }

    // Looks the node up anew on each call, so no reference outlives a map that was rebuilt. It
    // needs the section scene to be running.
    static MainSectionNode& closedSection()
    {
        return *runningSceneAs<SectionScene>()->getMap()->getSectionNodes().at(1);
    }

    void tapClosedSection()
    {
        screen.wait(1); // a button rests after a tap
        screen.tap(&closedSection());
        screen.settle();
    }

    support::OnlineScreen screen{ GetParam(), "settled" };
};

}

TEST_P(Memories, OpenASectionOfTheMapOnceThereAreEnough)
{
    // Four is one short of the five that the section asks for, so a tap brings the dialog and no
    // request.
    hold(4, { "120101", "120201" });
    showMap();
    EXPECT_EQ(closedSection().getState(), State::NEEDS_KIOKU);
    tapClosedSection();
    ASSERT_TRUE(screen.findFront<KiokuSectionDialog>());
    screen.savePicture("memories-too-few");
    screen.back();
    screen.settle();
    EXPECT_TRUE(screen.server.arrivals(UNLOCK).empty());

    // The quests opened above are still there; just the count changes.
    hold(5, {});
    screen.wait(1);
    // Two taps without a rest between them, which must lead to a single request, as the count of
    // arrivals checks below.
    screen.tap(&closedSection());
    screen.tap(&closedSection());
    ASSERT_TRUE(screen.waitUntil([] { return UserData::getInstance()->getUnlockSection() != nullptr; }));
    // Early enough to catch the lock in the middle of its animation.
    screen.wait(0.7f);
    screen.savePicture("memories-lock-bursts");
    screen.wait(1);
    EXPECT_EQ(screen.server.arrivals(UNLOCK).size(), 1u);
    EXPECT_EQ(closedSection().getState(), State::OPEN);
    EXPECT_FALSE(screen.findFront<QuestMenuLayer>()) << "it takes another tap";
    tapClosedSection();
    EXPECT_TRUE(screen.findFront<QuestMenuLayer>());
}

TEST_P(Memories, AnUnlockThatFailsLeavesTheMapAsItWas)
{
    hold(5, { "120101", "120201" });
    showMap();

    screen.server.script(UNLOCK, fault::error(10380103));
    tapClosedSection();
    EXPECT_TRUE(screen.answer("api_locked_quest_error"));
    screen.savePicture("memories-retry");
    screen.back();
    screen.settle();

    // The error was scripted without a limit and would meet the next request as well.
    screen.server.behave();
    // The call succeeds, but its answer names no opened section, so the map must not open one by
    // itself.
    screen.server.script(UNLOCK, fault::answer("{}"), 1);
    tapClosedSection();
    EXPECT_EQ(closedSection().getState(), State::NEEDS_KIOKU);

    // The first request loses its answer. The retry must still end with the section open, whatever
    // the server has already done.
    screen.server.script(UNLOCK, fault::lostAnswer(), 1);
    tapClosedSection();
    EXPECT_TRUE(screen.answer("dialog_retry_minus_one"));
    screen.wait(1.5f);
    EXPECT_EQ(closedSection().getState(), State::OPEN);
}

TEST_P(Memories, HaveAWorldOfTheirOwn)
{
    hold(7, { "120101", "10102", "10103", "10604", "20603", "20605", "30605" });
    showMap();
    // The count of seven held memories is found by its text and doubles as the way in. Two quick
    // taps must open one list, not two.
    const engine::Point count = screen.centerOf(*screen.findText("7"));
    screen.tap(count);
    screen.tap(count);
    ASSERT_TRUE(screen.waitUntil([] { return runningSceneAs<KiokuSectionListScene>(); }));
    screen.wait(0.5f);
    screen.savePicture("memories-arrival");
    // Cuts the arrival short without leaving the list, whose sections are looked up next.
    screen.back();
    screen.wait(2);
    screen.savePicture("memories-1");

    // Taken before the drag, because the lock moves away with its page while the tap still goes to
    // its old place.
    const engine::Point lock = screen.centerOf(*screen.findText("The Sneezing Parcel")) + engine::Point(0, 70);
    screen.drag({ 700, 300 }, { 400, 300 });
    screen.tap(lock);
    screen.settle();
    screen.wait(1);
    EXPECT_TRUE(screen.server.arrivals(UNLOCK).empty()) << "nothing opens out of a page that slides away";
    screen.savePicture("memories-2");
    EXPECT_TRUE(screen.shows("The Queen's Letter"));
    // A press without a release, to show that the arrow acts on the touch itself.
    screen.press(screen.centerOf(*screen.find({ PREVIOUS_PAGE }, screen.findFront<KiokuSectionListLayer>())));
    screen.wait(1);
    EXPECT_FALSE(screen.shows("The Queen's Letter")) << "an arrow turns the page as it is touched";
    screen.release();
    // A way of -300 drags from 700 to 400 and brings the later page with the letter. A way of 300
    // runs from 400 to 700 and takes it away again.
    for (const float way : { -300, 300 }) {
        screen.drag({ 550 - way / 2, 300 }, { 550 + way / 2, 300 });
        screen.wait(1);
        EXPECT_EQ(screen.shows("The Queen's Letter"), way < 0);
    }

    screen.tapText("Teacup Hill");
    ASSERT_TRUE(screen.waitUntil([&] { return screen.findFront<QuestMenuLayer>(); }));
    screen.wait(1);
    screen.savePicture("memories-quests");
    // The single tap on the name has both opened the section and led to its quests.
    EXPECT_TRUE(UserData::getInstance()->getUnlockSection()->isUnlockSection("602"));

    screen.tapText("1. Down Teacup Hill");
    ASSERT_TRUE(screen.waitUntil([&] { return screen.findFront<QuestSupporterLayer>(); }));
    screen.settle();
    // Measured from the layer's centre, so that the same button is hit on both display widths.
    screen.tap({ screen.centerOf(*screen.findFront<QuestSupporterLayer>()).x + 528, 608 });
    EXPECT_TRUE(screen.waitUntil([] { return runningSceneAs<SectionScene>(); })) << "home is where one came from";
    EXPECT_EQ(screen.trail, "");
}

TEST_P(Memories, AreCountedWhenAQuestHasBroughtSome)
{
    hold(3, {});
    // The path is worked out beforehand, as the callback plays it and the last check compares with
    // it.
    const std::string map = assetPath(screen.token(), Resources::Music::WorldMemory);
    int closed = 0;
    const auto scene = screen.open(KiokuGetScene::create(screen.token(), [&] {
        // Counts the calls, since two quick taps at the end may close the scene just once.
        ++closed;
        BgmEngine::getInstance()->playQuickly(map);
        engine::Director::getInstance().replaceScene(SceneBase::create());
    }));
    screen.wait(1);
    // A tap this early must not close the scene.
    screen.tap({ 500, 300 });
    screen.wait(2.3f);
    EXPECT_EQ(closed, 0) << "the count isn't there yet";
    screen.savePicture("memories-gained");
    // A long hold is no tap, so the scene has to stay even though the count is there by now.
    screen.hold({ 500, 300 }, 0.7f);
    screen.wait(1);
    EXPECT_EQ(closed, 0);
    screen.tap({ 500, 300 });
    screen.tap({ 500, 300 });
    screen.wait(3);
    EXPECT_EQ(closed, 1);
    EXPECT_EQ(BgmEngine::getInstance()->getCurrentPlaying(), map) << "the next screen keeps its music";
}

// The width decides the suffix of the test's name: above 1200 it is Wide, otherwise Normal.
INSTANTIATE_TEST_SUITE_P(Display, Memories, testing::Values(support::NORMAL_DISPLAY, support::WIDE_DISPLAY),
    [](auto display) { return display.param.width > 1200 ? "Wide" : "Normal"; });
