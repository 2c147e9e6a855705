/*
 * Drives a test double of the home hub and reads back the marks beside its buttons: counts for
 * mail, friends, alerts and missions, the sign-in badge, the duel countdown and the raid marks
 * that take turns. The tests share no fixture: they create their own HubScreen, change user data,
 * device tables or the scripted server, enter the hub and let simulated time pass. Changes made
 * while the board is standing are read after a wait, because the marks follow with a delay. The
 * requests that reached the server are counted as well, to show when the hub asks and when it
 * keeps quiet.
 */
#include "game/base/StringResource.h"
#include "game/flow/SceneManager.h"
#include "game/net/GameServerError.h"
#include "game/screens/home/signin/DailySignBonusMgr.h"
#include "game/userdata/UserData.h"
#include "game/userdata/duels/DeathPartyCurrent.h"
#include "game/userdata/settings/UserSettings.h"
#include "tests/support/HubScreen.h"

#include <fmt/format.h>

using namespace engine;
using namespace korvan;
using namespace korvan::homeTags;
using namespace support;

namespace {

// The raid marks that can be seen in full.
std::string raidMarksOf(const HubScreen& town)
{
    // The count is judged by the first child of its badge and not by the badge, so that child must
    // exist when this runs.
    const std::pair<Node*, const char*> marks[] = { { town.node(RAID_BADGE)->getChildren().front(), "count" },
        { town.node(RAID_NEW), "new" }, { town.node(RAID_BOOST), "boost" } };
    std::string seen;
    // A mark in the middle of a fade counts as unseen. Two marks in full at once would join into a
    // word such as "countnew", which matches no expectation.
    for (auto [mark, name] : marks)
        seen += mark->isVisible() && mark->getOpacity() == 255 ? name : "";
    return seen;
}

// The changes of those, until `seconds` have passed.
std::string watchRaidMarks(HubScreen& town, float seconds)
{
    std::string turns, last;
    // Looks once a frame at 60 frames a second, so 12 seconds make 720 looks. An empty look is
    // skipped before the exchange, so `last` survives a fade and the same mark coming back adds no
    // turn.
    for (int frame = 0; frame < seconds * 60; ++frame, town.step())
        if (std::string seen = raidMarksOf(town); !seen.empty() && std::exchange(last, seen) != seen)
            turns += (turns.empty() ? "" : " ") + seen;
    return turns;
}

}

TEST(HubBadges, ThoseOfTheMenuFollowTheirCountsAndCloseUp)
{
    HubScreen town;
    UserData::getInstance()->setUnreadMailCount(120);
    town.putFriendRequests(3);
    town.releaseStories({ "2", "3" });
    UserSettings::setUnitNovelReleaseStatus("1", UnitNovelReleaseStatusType::READ);
    auto counts = [&] {
        return fmt::format("{}|{}|{}", town.textOf(MAIL_BADGE), town.textOf(FRIEND_BADGE), town.textOf(ALERT_BADGE));
    };
    town.enter();
    EXPECT_EQ(counts(), "99+|6|7"); // three friends and requests each; two stories and the music
    const Point first = town.node(MAIL_BADGE)->getPosition(), second = town.node(FRIEND_BADGE)->getPosition();
    town.wait(0.3f); // until the scene takes touches
    // Compared again at the end, so a refresh that left old badge nodes behind would show up as a
    // higher number.
    const int nodeCount = Node::getLiveCount();

    UserData::getInstance()->setUnreadMailCount(0);
    UserSettings::setIsPlayMusic("10012", true);
    town.wait(2.1f);
    EXPECT_EQ(counts(), "|6|6");
    // With no mail its badge is empty, so the friends move up to the first place and the alerts to
    // the second.
    EXPECT_EQ(town.node(FRIEND_BADGE)->getPosition(), first);
    EXPECT_EQ(town.node(ALERT_BADGE)->getPosition(), second);
    EXPECT_EQ(Node::getLiveCount(), nodeCount);
}

TEST(HubBadges, TheMissionsCountWhatWaitsAndGoWithTheirSchedule)
{
    HubScreen town;
    // The sample's own missions go first, so the count below comes from these three rows alone.
    for (const char* type : { UserData::TYPE_HOME_ORDER, UserData::TYPE_HOME_ORDER_GROUP })
        UserData::getInstance()->deleteByType(type);
    town.device.update("home_order_group", R"({ "home_order_group_master_id": "2", "state": 0 })");
    town.device.update("home_order", R"([
        { "home_order_group_master_id": "2", "home_order_master_id": "201", "state": 1 },
        { "home_order_group_master_id": "2", "home_order_master_id": "202", "state": 1 },
        { "home_order_group_master_id": "2", "home_order_master_id": "203", "state": 2 }])");
    town.enter();
    // Two orders have state 1 and one has state 2, which is not counted.
    EXPECT_EQ(town.textOf(MISSIONS_BADGE), "2");
    EXPECT_FALSE(town.isShown(MISSIONS_MARK));

    // Group 4 arrives without orders of its own, and that is enough to raise the mark.
    town.device.update("home_order_group", R"({ "home_order_group_master_id": "4", "state": 0 })");
    town.wait(2.1f);
    EXPECT_TRUE(town.isShown(MISSIONS_MARK));

    // Both offsets are seconds from now, so this schedule ended 100 seconds ago.
    town.putSchedule("120000", -200, -100);
    town.wait(2.1f);
    EXPECT_FALSE(town.isShown(MISSIONS) || town.isShown(MISSIONS_BADGE) || town.isShown(MISSIONS_MARK));
}

TEST(HubBadges, AnUnknownCalendarIsFetchedQuietlyAndAKnownOneNotAgain)
{
    HubScreen town;
    DailySignBonusMgr::getInstance()->setAsInvalid();
    // The last argument limits the fault to one request; the next one gets a proper answer.
    town.server.script("sign_in/list", fault::error(1), 1);
    town.allowInLog("sign_in/list");
    town.enter();
    town.settle();
    EXPECT_EQ(town.textOf(DAILY_SIGN_BADGE), "");
    EXPECT_FALSE(town.shows("OK"));

    for (int visit = 0; visit < 2; ++visit) {
        town.enter();
        town.settle();
        EXPECT_EQ(town.textOf(DAILY_SIGN_BADGE), "1");
    }
    // One request that failed and one that succeeded. The second visit of the loop adds none, as
    // the calendar is known by then.
    EXPECT_EQ(town.server.arrivals("sign_in/list").size(), 2u);
}

TEST(HubBadges, ADuelIsCountedDownUntilItsResultWaits)
{
    HubScreen town;
    town.enter();
    EXPECT_EQ(town.textOf(DUEL_HOLDER), "");

    town.putDuel(DeathPartyCurrent::RUNNING, 50);
    town.enter();
    // With 50 seconds left the hours and minutes are zero whichever second is reached, so the
    // prefix is enough.
    EXPECT_TRUE(town.textOf(DUEL_HOLDER).starts_with("00:00:"));
    EXPECT_TRUE(town.isShown(DUEL_DECORATION) && !town.isShown(SPECIAL_DECORATION));
    // Passes the 50 seconds that were left, with three to spare.
    town.wait(53);
    EXPECT_EQ(town.textOf(DUEL_HOLDER), tableText("death_Death_Party_Result_Home"));
    EXPECT_TRUE(town.isShown(SPECIAL_DECORATION) && !town.isShown(DUEL_DECORATION));

    town.putDuel(DeathPartyCurrent::RUNNING, 50);
    town.wait(1.1f);
    EXPECT_TRUE(town.textOf(DUEL_HOLDER).starts_with("00:00:")) << "any answer may tell of another";
}

TEST(HubRaidMarks, TakeTurnsUndisturbedByTheirTimer)
{
    HubScreen town;
    town.unlockEverything();
    town.putSchedule("400001", -100, 1000);
    town.device.update("raid_story_book", R"({ "raid_story_master_id": "1" })"); // which reveals the first raid
    town.setFinishedRaids(2);
    town.enterWholeHome();
    EXPECT_EQ(town.textOf(RAID_BADGE), "2");
    auto putOffPoll = [] { UserSettings::setRaidBadgeUpdatedAt(HubScreen::now()); }; // whose answer knows of no raid
    putOffPoll();
    EXPECT_EQ(watchRaidMarks(town, 12), "count new boost count new boost count");

    // Starts the half minute anew: the waits and watches from here on add up to about 19 seconds,
    // so no poll falls among them.
    putOffPoll();
    town.putSchedule("400001", -200, -100);
    town.wait(3.1f);
    // A turn lasts about two seconds, so seven seconds hold four of them. The boost has dropped
    // out with its schedule.
    EXPECT_EQ(watchRaidMarks(town, 7), "count new count new");
    EXPECT_FALSE(town.isShown(RAID_BOOST_LABEL));

    town.setFinishedRaids(0);
    town.wait(5);
    // A single mark has nothing to alternate with, so it is listed once; the line below makes sure
    // that it is still there in full.
    EXPECT_EQ(watchRaidMarks(town, 4), "new");
    EXPECT_EQ(raidMarksOf(town), "new");
}

TEST(HubRaidMarks, TheServerIsAskedAtMostEveryHalfMinuteAndOnlyOnAFreeBoard)
{
    HubScreen town;
    auto polls = [&] { return town.server.arrivals("raid/badge").size(); };
    auto pollsAfter = [&](float seconds) {
        town.wait(seconds);
        return polls();
    };
    // The answer counts, since the next half minute begins with it.
    auto isAnswered = [&](size_t poll) {
        return town.waitUntil(
            [&] { return polls() == poll && std::abs(UserSettings::getRaidBadgeUpdatedAt() - town.now()) < 30; });
    };
    SceneManager::getInstance()->initRentalUnitMap(); // the friends' units come first
    town.settle();
    town.enter();
    EXPECT_EQ(pollsAfter(6), 0u);

    // Unlocking the raids is not enough while the board is switched off: the count stays at 0
    // until it is enabled again.
    town.layer->setEnable(false);
    town.unlockEverything();
    EXPECT_EQ(pollsAfter(6), 0u);
    town.layer->setEnable(true);
    EXPECT_TRUE(isAnswered(1));
    EXPECT_EQ(pollsAfter(6), 1u);

    // As after a clock that was set back.
    UserSettings::setRaidBadgeUpdatedAt(town.now() + 3600);
    EXPECT_TRUE(isAnswered(2));
    // Entering anew asks at once, although the last answer is far less than half a minute old.
    town.enter();
    EXPECT_TRUE(isAnswered(3));

    EXPECT_TRUE(town.device.receive(R"({ "friend_box": [] })")); // a friend has said yes, or gone
    UserSettings::setRaidBadgeUpdatedAt(town.now() + 3600);
    EXPECT_TRUE(isAnswered(4));

    // Unlike a failed sign-in list, this error has to reach the player.
    town.server.script("raid/badge", server::fault::error(GameServerError::UNDER_MAINTENANCE), 1);
    UserSettings::setRaidBadgeUpdatedAt(town.now() + 3600);
    EXPECT_TRUE(town.waitForText("closed for maintenance"));
}
