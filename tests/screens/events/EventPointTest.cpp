// The list of what event points are worth.
#include "game/master/events/points/EventPointRewardMaster.h"
#include "game/screens/events/EventPointRewardListDialog.h"
#include "game/screens/events/EventPointStanding.h"
#include "game/ui/dialogs/RewardDetailDialog.h"
#include "game/ui/menu/rows/MenuItemSpecialQuestImageNode.h"
#include "game/userdata/UserData.h"
#include "game/userdata/events/EventPointManager.h"
#include "tests/support/Masters.h"
#include "tests/support/OnlineScreen.h"

namespace {

using namespace korvan;
using support::NORMAL_DISPLAY;
using support::WIDE_DISPLAY;

// Tags by which screen.find picks a node.
constexpr int TO_SECTIONS = 18;
constexpr int POINT_MISSION = 33; // of a section's banner

class EventPoints : public testing::TestWithParam<engine::Size> {
protected:
    // The manager outlives a test, so it is reset once the 320 points are in place; otherwise it
    // could go on with what the test before has left.
    EventPoints()
    {
        screen.device.update("quest_mission_event", R"({ "event_point_master_id": "1", "point": 320 })");
        EventPointManager::getInstance()->reset();
    }

    // The callback writes "closed" to the trail, by which a test can tell whether and how often
    // the dialog has reported its end.
    void open()
    {
        EventPointRewardListDialog::open([this] { screen.note("closed"); });
        screen.settle();
        screen.wait(0.5f);
    }

    support::OnlineScreen screen{ GetParam(), "veteran" };
};

}

TEST_P(EventPoints, TellWhatIsReachedAndWhereMoreAreEarned)
{
    const auto standing = EventPointStanding::find();
    ASSERT_TRUE(standing);
    EXPECT_EQ(standing->totalPoint, 320);
    open();
    EXPECT_TRUE(screen.shows("Your points: 320"));
    screen.savePicture("event-points");
    screen.tapText("Gems");
    screen.wait(0.5f);
    EXPECT_TRUE(screen.findFront<RewardDetailDialog>());
    EXPECT_TRUE(screen.shows("Gems from the mayor"));
    screen.savePicture("event-points-detail");
    screen.tapText("OK");
    screen.wait(1);
    screen.tap(screen.find({ TO_SECTIONS }));
    screen.wait(0.5f);
    screen.savePicture("event-points-rides");
    EXPECT_TRUE(screen.shows("These rides earn points."));
}

TEST_P(EventPoints, ShowAllThatTheLastOfThemHasEarned)
{
    // The reward asks for 320, exactly what the player has, so reaching the number is enough to
    // earn it. Three different amounts let each of its parts be told apart on the screen.
    support::Masters::put("event_point_reward", R"([
        { "id": "2", "description": "A Full Purse", "point": 320, "sc1": 5, "sc2": 6, "hc": 7 }])");
    // The constructor's reset came before this reward was put, so the manager has to start anew to
    // know it.
    EventPointManager::getInstance()->reset();
    open();
    EXPECT_TRUE(screen.shows("x5") && screen.shows("x6") && screen.shows("x7"));
    EXPECT_FALSE(screen.shows("x2000")) << "what fewer have earned lies below";
}

TEST_P(EventPoints, AreCompleteWithTheLastReward)
{
    EXPECT_FALSE(EventPointStanding::find()->isAccomplished);
    screen.device.update("quest_mission_event", R"({ "event_point_master_id": "1", "point": 3000 })");
    EXPECT_TRUE(EventPointStanding::find()->isAccomplished);
    open();
    screen.tap(screen.find({ TO_SECTIONS }));
    screen.wait(0.5f);
    screen.savePicture("event-points-complete");
    EXPECT_FALSE(screen.shows("These rides earn points."));
    // The mark is still part of the banner and merely hidden, which is why it is found first and
    // then asked whether it is visible.
    EXPECT_FALSE(screen.find({ POINT_MISSION }, screen.findFront<MenuItemSpecialQuestImageNode>())->isVisible());
}

TEST_P(EventPoints, TellWhichSectionIsClearedAsFarAsItIsUnlocked)
{
    // Opens the dialog afresh for each answer, and sees it gone before it returns: while one is
    // shown, another call to open ends at once.
    const auto isCleared = [this] {
        open();
        screen.tap(screen.find({ TO_SECTIONS }));
        const bool shown = screen.findFront<MenuItemSpecialQuestImageNode>()->getClearSprite()->isVisible();
        EventPointRewardListDialog::dismissShown();
        screen.wait(0.5f);
        return shown;
    };
    // One quest is cleared and the other merely played, so the section isn't done. Once the row of
    // 420102 is deleted, that quest counts as locked and no longer holds the section back.
    screen.device.update("quest_book", R"({ "b": "420101", "a": "cleared" })");
    screen.device.update("quest_book", R"({ "b": "420102", "a": "played" })");
    EXPECT_FALSE(isCleared());
    UserData::getInstance()->deleteByIdentifier(UserData::TYPE_QUEST_BOOK, "420102");
    EXPECT_TRUE(isCleared());
}

TEST_P(EventPoints, AreToldInOneDialogThatClosesWithTheCampaign)
{
    // The trail below has a single "closed", which comes from the second call; the dialog of the
    // first one stays open.
    open();
    open();
    EXPECT_EQ(screen.trail, "closed") << "the second call ends at once";
    EventPointRewardListDialog::dismissShown();
    screen.wait(0.5f);
    EXPECT_FALSE(screen.findFront<EventPointRewardListDialog>());
    EXPECT_EQ(screen.trail, "closed") << "nobody has closed it";
    // Nothing is shown at this point, and dismissing it all the same must not keep the next dialog
    // from opening.
    EventPointRewardListDialog::dismissShown();
    open();
    EXPECT_TRUE(screen.findFront<EventPointRewardListDialog>());
}

// The next campaign begins in the second in which the last one ends, whether the game runs or not.
TEST(EventPointCampaigns, EachBeginWithoutWhatWasClearedInTheLast)
{
    using support::Masters;
    support::Device device;
    Masters::loadSample();
    device.signIn();
    Masters::put("event_point_reward", R"([{ "id": "lamp", "point": 5 }, { "id": "kite", "point": 7 }])");
    // Both campaigns count the same quest 10201, so anything left over from lamps would show up
    // under kites. Campaign 1 goes to a schedule that this test doesn't open.
    Masters::put("event_point", R"([
        { "id": "1", "schedule_id": "over" },
        { "id": "lamps", "schedule_id": "first", "quest_ids": ["10201"], "reward_ids": ["lamp"] },
        { "id": "kites", "schedule_id": "second", "quest_ids": ["10201"], "reward_ids": ["kite"] }])");
    device.update("quest_book", R"({ "b": "10201", "a": "cleared" })");
    auto* points = EventPointManager::getInstance();
    // Changes campaigns through the schedules rather than the clock: the open one has no end, and
    // the closed one ended at 2, long ago. The doubled braces are fmt's way to write a single one.
    const auto run = [](const char* open, const char* closed) {
        Masters::put("schedule",
            fmt::format(
                R"([{{ "id": "{}", "open_at": 1 }}, {{ "id": "{}", "open_at": 1, "close_at": 2 }}])", open, closed));
    };

    // The first pass lets a running game notice the change through checkEventPointSchedule, the
    // second through reset, as if it were started again. Both begin by going back to lamps.
    for (const bool isRunning : { true, false }) {
        run("first", "second");
        points->reset();
        points->saveHistory({ "10201_1" });
        // A second reset follows the saving, so the entry found below must have outlasted the
        // manager's own state.
        points->reset();
        EXPECT_EQ(points->getClearedMissionHistory("10201").size(), 1u);
        device.update("quest_mission_event", R"({ "event_point_master_id": "lamps", "point": 4 })");
        points->onQuestStart("10201", "102");
        device.update("quest_mission_event", R"({ "event_point_master_id": "lamps", "point": 6 })");
        points->onBeforeQuestEnd(); // sent again, since the answer that counted the ride was lost
        // Still 4, the points at the start of the ride, although the row already says 6.
        EXPECT_EQ(points->calcPointAtQuest({}), 4);

        run("second", "first");
        points->onBeforeQuestEnd();
        // The row still holds the 6 points of lamps, but they don't count for kites, so the new
        // campaign stands at 0.
        EXPECT_EQ(points->calcPointAtQuest({}), 0);
        if (isRunning)
            points->checkEventPointSchedule();
        else
            points->reset();
        EXPECT_TRUE(points->getClearedMissionHistory("10201").empty());
        ASSERT_EQ(points->getEventPointRewardList().size(), 1u);
        EXPECT_EQ(points->getEventPointRewardList().front()->getID(), "kite");
    }
}

// The function names the runs, so they end in /Normal and /Wide instead of /0 and /1.
INSTANTIATE_TEST_SUITE_P(Displays, EventPoints, testing::Values(NORMAL_DISPLAY, WIDE_DISPLAY),
    [](const auto& info) { return info.param == NORMAL_DISPLAY ? "Normal" : "Wide"; });
