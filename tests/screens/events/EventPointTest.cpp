// The list of what event points are worth.
#include "game/screens/events/EventPointRewardListDialog.h"
#include "game/screens/events/EventPointStanding.h"
#include "game/ui/dialogs/RewardDetailDialog.h"
#include "game/userdata/events/EventPointManager.h"
#include "tests/support/OnlineScreen.h"

namespace {

using namespace korvan;
using support::NORMAL_DISPLAY;
using support::WIDE_DISPLAY;

constexpr int TO_SECTIONS = 18;

class EventPoints : public testing::TestWithParam<engine::Size> {
protected:
    EventPoints()
    {
        screen.device.update("quest_mission_event", R"({ "event_point_master_id": "1", "point": 320 })");
        EventPointManager::getInstance()->reset();
    }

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
    EXPECT_TRUE(screen.shows("You have 320 points."));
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

TEST_P(EventPoints, AreToldInOneDialogThatClosesWithTheCampaign)
{
    open();
    open();
    EXPECT_EQ(screen.trail, "closed") << "the second call ends at once";
    EventPointRewardListDialog::dismissShown();
    screen.wait(0.5f);
    EXPECT_FALSE(screen.findFront<EventPointRewardListDialog>());
    EXPECT_EQ(screen.trail, "closed") << "nobody has closed it";
    EventPointRewardListDialog::dismissShown();
    open();
    EXPECT_TRUE(screen.findFront<EventPointRewardListDialog>());
}

INSTANTIATE_TEST_SUITE_P(Displays, EventPoints, testing::Values(NORMAL_DISPLAY, WIDE_DISPLAY),
    [](const auto& info) { return info.param == NORMAL_DISPLAY ? "Normal" : "Wide"; });
