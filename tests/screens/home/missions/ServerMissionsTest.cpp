/*
 * Sends mission requests to a local server and checks what it pays and what the device's records
 * say afterwards. The fixture's tests call the server directly, while the last one collects
 * through the real screens and then starts a second game on the same folder. Clock and sign-in
 * days are set by hand, because the daily and weekly missions depend on them.
 */
#include "game/screens/home/hub/HomeLayer.h"
#include "game/screens/home/hub/board/HomeTags.h"
#include "game/ui/header/HeaderNode.h"
#include "game/userdata/UserData.h"
#include "game/userdata/orders/HomeOrderGroup.h"
#include "tests/screens/home/bonuses/Calendar.h"
#include "tests/screens/home/missions/MissionList.h"
#include "tests/support/ChildProcess.h"
#include "tests/support/Device.h"
#include "tests/support/Game.h"
#include "tests/support/GameCalls.h"
#include "tests/support/Masters.h"

namespace {

using namespace korvan;
using namespace support;

class MissionServer : public testing::Test {
protected:
    MissionServer()
    {
        // Masters and clock come before the sign-up, so the new player begins at noon on the 14th.
        Masters::loadSample();
        server.game.setTime(noonOf(14));
        signUp();
    }

    static bool collect(const char* groupId, const char* ids)
    {
        const auto params =
            fmt::format(R"({{"home_order_group_master_id":"{}","home_order_master_ids":{}}})", groupId, ids);
        return call("home_order/reward", params)->isSuccess();
    }
    static bool collectDailyGroup()
    {
        return call("home_order/reward_complete", R"({"home_order_group_master_id":"1"})")->isSuccess();
    }

    LocalServer server;
    Device device;
    UserData& player = *UserData::getInstance();
};

TEST_F(MissionServer, PaysOnlyWhatIsEarnedAndOnlyOnce)
{
    const long drops = player.getSC();
    const long gems = player.getHC();
    // Refused are an empty list, an unearned mission, an earned one together with an unearned one,
    // the same one twice and one of another group. That 101 can still be collected below shows
    // that a refused request uses nothing up.
    for (const char* ids : { "[]", R"(["102"])", R"(["101","102"])", R"(["101","101"])", R"(["201"])" })
        EXPECT_FALSE(collect("1", ids)) << ids;
    EXPECT_FALSE(collect("3", R"(["301"])") || collect("77", R"(["101"])") || collectDailyGroup());

    ASSERT_TRUE(collect("1", R"(["101"])"));
    EXPECT_FALSE(collect("1", R"(["101"])"));
    signDays(server, { 14 });
    ASSERT_TRUE(collect("1", R"(["102"])"));
    EXPECT_FALSE(collectDailyGroup());
    // The order matters: the group pays only once 103, the last of its missions, is received.
    ASSERT_TRUE(collect("1", R"(["103"])") && collectDailyGroup());
    EXPECT_FALSE(collectDailyGroup());
    EXPECT_EQ(std::pair(player.getSC(), player.getHC()), std::pair(drops + 500, gems + 1));
}

TEST_F(MissionServer, DailyMissionsBeginAgainAtMidnightAndOthersStay)
{
    ASSERT_TRUE(collect("1", R"(["101"])") && collect("2", R"(["201"])"));
    EXPECT_EQ(HomeOrder::get("1", "103")->getState(), HomeOrder::ACHIEVED);

    // Noon plus twelve hours is midnight itself, the first moment of the 15th.
    server.game.setTime(noonOf(14) + 12 * 3600);
    ASSERT_TRUE(call("home_order/refresh")->isSuccess());
    EXPECT_EQ(HomeOrder::get("1", "101")->getState(), HomeOrder::ACHIEVED);
    EXPECT_EQ(HomeOrder::get("1", "103")->getCount(), 0);
    EXPECT_EQ(HomeOrder::get("2", "201")->getState(), HomeOrder::RECEIVED);
}

TEST_F(MissionServer, AWeekCountsOnlyItsOwnDays)
{
    // The week that holds the 14th begins on the 12th: 9 to 11 give 0, and in the longer list only
    // 12 and 14 count.
    for (const auto& [days, count] : { std::pair(std::vector{ 9, 10, 11 }, 0), { { 9, 10, 11, 12, 14 }, 2 } }) {
        signDays(server, days);
        ASSERT_TRUE(call("home_order/refresh")->isSuccess());
        EXPECT_EQ(HomeOrder::get("4", "402")->getCount(), count);
    }
}

TEST_F(MissionServer, APurseIsFilledNoFurtherThanItsLimit)
{
    // Leaves room for 9 Drops; the request still succeeds, and the purse stops at the limit.
    server.editPlayer([](server::Player& rider) { json::set(rider.row("user_info"), "sc1", 99'999'990); });
    ASSERT_TRUE(collect("1", R"(["101"])"));
    EXPECT_EQ(player.getSC(), 99'999'999);
}

// The number on the board's mission button.
bool badgeShows(Game& game, const char* count)
{
    // The whole text must match, so a 14 does not pass for a 4, and hidden labels do not count.
    auto says = [&](engine::Node& node) {
        auto* label = dynamic_cast<engine::Label*>(&node);
        return label && label->isVisibleInTree() && label->getString() == count;
    };
    return game.findFront(says, game.find({ homeTags::MISSIONS_BADGE }, game.findFront<HomeLayer>()));
}

TEST(MissionsInTheGame, RewardsTakenFromTheHubReadBackAfterARestart)
{
    TempFolder folder;
    // The first run has a process of its own, so the second starts with fresh singletons and has
    // to read its state back.
    ASSERT_TRUE(runInChildProcess([&] {
        Game game(folder);
        game.server.game.setTime(noonOf(14));
        signDays(game.server, { 14 });
        game.server.startAs("settled"); // without the artifacts, whose story would come first
        ASSERT_TRUE(game.reachHome());
        EXPECT_TRUE(badgeShows(game, "5"));
        ASSERT_TRUE(game.walk("to-missions"));

        MissionList list(game);
        // The empty id stands for the group's own reward. It comes last because it can be
        // collected only after the three missions.
        for (const char* id : { "101", "102", "103", "" }) {
            list.collect(id);
            ASSERT_TRUE(game.waitForText("You received"));
            list.rest();
        }
        game.tapText("OK");
        ASSERT_TRUE(game.waitForText("All Daily missions are done."));
        game.wait(0.3f);
        game.tap(game.findFront<HeaderNode>()->getBackButton());
        ASSERT_TRUE(game.waitUntil([&] { return game.isAtHome() && badgeShows(game, "4"); }));
    }));

    Game game(folder);
    // An hour later is still the same day; after midnight the daily missions would have begun
    // again.
    game.server.game.setTime(noonOf(14) + 3600);
    ASSERT_TRUE(game.reachHome());
    EXPECT_EQ(HomeOrderGroup::get("1")->getState(), HomeOrderGroup::FINISHED);
    EXPECT_EQ(HomeOrder::get("1", "101")->getState(), HomeOrder::RECEIVED);
    EXPECT_EQ(HomeOrder::get("2", "201")->getState(), HomeOrder::ACHIEVED);
    EXPECT_TRUE(badgeShows(game, "4"));

    UserData& player = *UserData::getInstance();
    EXPECT_EQ(player.getSC(), 5000 + 1000 + 500); // with the login bonus
    EXPECT_EQ(player.getSC2(), 200 + 50);
    EXPECT_EQ(player.getHC(), 50 + 1);
    EXPECT_TRUE(player.findByIdentifier(UserData::TYPE_GACHA_TICKET, "1"));
}

}
