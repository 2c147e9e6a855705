/*
 * Checks what is made of the player's mission and group rows: the group's own reward, the reward
 * messages, a group's list, the category's group, the check before a request and the badge. The
 * tests store rows through the fixture's helpers, and put master rows where they need particular
 * ones. Several then change one row and ask again, so their later steps depend on what the earlier
 * ones left.
 */
#include "game/screens/home/missions/HomeOrderBadge.h"
#include "game/screens/home/missions/HomeOrderScene.h"
#include "game/screens/home/missions/HomeOrderScrollLayer.h"
#include "game/userdata/orders/HomeOrderGroup.h"
#include "tests/support/Masters.h"
#include "tests/support/Screen.h"

#include <gmock/gmock.h>

namespace {

using namespace korvan;
using namespace support;
using testing::ElementsAre;

class MissionRecords : public testing::Test, public Screen {
protected:
    void putGroup(const char* id, int state)
    {
        device.update(
            "home_order_group", fmt::format(R"({{"home_order_group_master_id":"{}","state":{}}})", id, state));
    }

    // Each id gets the same state and a count of 1. Rows of ids left out of a later call stay as
    // they were, so a test can move 103 alone back to ACHIEVED.
    void putMissions(const char* groupId, std::initializer_list<const char*> ids, int state)
    {
        for (const char* id : ids) {
            device.update("home_order",
                fmt::format(R"({{"home_order_group_master_id":"{}","home_order_master_id":"{}","count":1,"state":{}}})",
                    groupId, id, state));
        }
    }

    static std::shared_ptr<HomeOrderReward> rewardOf(const char* text)
    {
        return HomeOrderReward::create(parseJson(text).get());
    }
};

TEST_F(MissionRecords, StatesThatDoNotExistReadAsUnderWay)
{
    EXPECT_FALSE(HomeOrderGroup::get("1") || HomeOrder::get("1", "101"));
    // The fallbacks differ: an unknown group state reads as OPEN, an unknown mission state as
    // IN_PROGRESS.
    putGroup("1", 2);
    EXPECT_EQ(HomeOrderGroup::get("1")->getState(), HomeOrderGroup::OPEN);
    for (int state : { -1, 3 }) {
        putMissions("1", { "101" }, state);
        EXPECT_EQ(HomeOrder::get("1", "101")->getState(), HomeOrder::IN_PROGRESS);
    }
}

TEST_F(MissionRecords, AreSavedAsTheServerSendsThem)
{
    const char* mission = R"({"home_order_group_master_id":"2","home_order_master_id":"203","count":2,"state":1})";
    const char* group = R"({"home_order_group_master_id":"2","state":1})";
    ASSERT_TRUE(HomeOrder::create(parseJson(mission).get())->save("2", "203"));
    ASSERT_TRUE(HomeOrderGroup::create(parseJson(group).get())->save("2"));

    // The dumps are compared as text, so the order of the keys counts as well as their values.
    EXPECT_EQ(json::dump(HomeOrder::get("2", "203")->toJson()), mission);
    EXPECT_EQ(json::dump(HomeOrderGroup::get("2")->toJson()), group);
}

TEST_F(MissionRecords, AGroupsRewardWaitsUntilEveryMissionsIsReceived)
{
    auto entry = [] { return HomeOrder::createCompleteGroupOrder(HomeOrderGroupMaster::get("1")); };
    auto standing = [&] { return std::pair(entry()->getCount(), entry()->getState()); };
    putMissions("1", { "101", "102", "103" }, HomeOrder::RECEIVED);
    // All three missions are received, yet without a row for the group itself the entry stays in
    // progress and has no reward.
    EXPECT_EQ(standing(), std::pair(3, HomeOrder::IN_PROGRESS));
    EXPECT_FALSE(entry()->getHomeOrderReward());

    putGroup("1", HomeOrderGroup::OPEN);
    EXPECT_EQ(standing(), std::pair(3, HomeOrder::ACHIEVED));
    // Only received missions count: with 103 merely achieved, 3 drops to 2 and the entry is under
    // way again.
    putMissions("1", { "103" }, HomeOrder::ACHIEVED);
    EXPECT_EQ(standing(), std::pair(2, HomeOrder::IN_PROGRESS));
    // A finished group outweighs the count, which is still 2 here.
    putGroup("1", HomeOrderGroup::FINISHED);
    EXPECT_EQ(entry()->getState(), HomeOrder::RECEIVED);
}

TEST_F(MissionRecords, ARewardIsShownAndAnnouncedAsOneOfItsThings)
{
    using enum HomeOrderReward::Type;
    // Rows with several things show which is picked: sc1 before sc2 and hc, sc2 before artifacts,
    // hc before units, units before tickets, skins before artifacts. Skins and artifacts have a
    // count of 0. When nothing usable is found the type is NOTHING, and the list still has one
    // line, an empty one.
    const struct {
        const char* data;
        HomeOrderReward::Type type;
        int count;
        const char* line;
    } cases[] = {
        { R"({"sc1":7,"sc2":5,"hc":1})", SC1, 7, "You received 7 Drops!" },
        { R"({"sc2":5,"artifact_master_ids":["3"]})", SC2, 5, "You received 5 Chips!" },
        { R"({"hc":2,"units":[{"unit_master_id":"1","count":1}]})", HC, 2, "You received Gems x2!" },
        { R"({"units":[{"unit_master_id":"1","count":4},{"unit_master_id":"5","count":2}],
              "gacha_tickets":[{"gacha_ticket_master_id":"1","count":1}]})",
            UNIT, 4, "You received Luna the Moth x2!" },
        { R"({"bike_skin_master_ids":["1","2"],"artifact_master_ids":["3"]})", BIKE_SKIN, 0,
            "You received the bike look Pillar Box!" },
        { R"({"artifact_master_ids":["3"],"units":[{"unit_master_id":"9999","count":1}]})", ARTIFACT, 0,
            "You received the artifact Street Atlas!" },
        { R"({"artifact_master_ids":["9999"],"gacha_tickets":[{}]})", NOTHING, 0, "" },
    };
    for (auto [data, type, count, line] : cases) {
        auto reward = rewardOf(data);
        EXPECT_EQ(std::pair(reward->getType(), reward->getCount()), std::pair(type, count)) << data;
        EXPECT_THAT(HomeOrderReward::generateRewardMessageList({ reward }, 0, 0), ElementsAre(line));
    }
}

TEST_F(MissionRecords, TheRewardThatFillsAPurseIsTheLastToBeAnnounced)
{
    auto drops = rewardOf(R"({"sc1":10})");
    auto chips = rewardOf(R"({"sc2":10})");
    // The purse is carried on from reward to reward. 99,999,998 Drops leave room for one, so the
    // first 10 are still announced in full; after that the purse is full and the second 10 get the
    // limit line. Chips are full from the start.
    EXPECT_THAT(HomeOrderReward::generateRewardMessageList({ drops, chips, drops }, 99'999'998, 10'000),
        ElementsAre("You received 10 Drops!", "You can't hold any more Chips.", "You can't hold any more Drops."));
}

TEST_F(MissionRecords, AListHasTheGroupFirstAndThenWhatThePlayerHasByPriorityAndNumber)
{
    Masters::put("home_order", R"([{ "id": "30", "priority": 1 }, { "id": "100", "priority": 5 },
        { "id": "4", "priority": 5 }, { "id": "7", "priority": 9 }])");
    Masters::put("home_order_group", R"([{ "id": "9", "home_order_master_ids": ["30", "100", "4", "7", "555"],
        "complete_common_reward_master_id": "1001" }])");
    putMissions("9", { "30", "100", "4", "555" }, HomeOrder::IN_PROGRESS);

    std::vector<std::string> ids;
    for (const auto& order : HomeOrderScrollLayer::generateItemList("9"))
        ids.push_back(order->getOrderId());
    // The empty id is the group's own entry. Higher priority goes first, and at equal priority 4
    // precedes 100, which a comparison as text would reverse. 7 is missing because the player has
    // no row for it, 555 because no master was put for it.
    EXPECT_THAT(ids, ElementsAre("", "4", "100", "30"));
    EXPECT_TRUE(HomeOrderScrollLayer::generateItemList("").empty());
}

TEST_F(MissionRecords, ACategoryListsTheGroupThatWaitsForNoOther)
{
    auto listed = [] { return HomeOrderScene::getFirstHomeOrderGroupMasterId(HomeOrderGroupCategory::NORMAL); };
    // Group 3 is stored first, so that 2 taking its place cannot come from the order of the rows.
    putGroup("3", HomeOrderGroup::OPEN);
    EXPECT_EQ(listed(), "3");
    putGroup("2", HomeOrderGroup::OPEN);
    EXPECT_EQ(listed(), "2");
    putGroup("2", HomeOrderGroup::FINISHED);
    EXPECT_EQ(listed(), "3");
    putGroup("3", HomeOrderGroup::FINISHED);
    EXPECT_EQ(listed(), "");
}

TEST_F(MissionRecords, OnlyWhatIsAchievedInAnOpenGroupMayBeAskedFor)
{
    using enum HomeOrderRewardRequestType;
    putGroup("2", HomeOrderGroup::OPEN);
    putMissions("2", { "201", "202" }, HomeOrder::ACHIEVED);
    putMissions("2", { "203" }, HomeOrder::RECEIVED);
    // REWARD takes a single achieved mission, REWARD_ALL fails as a whole if one of its missions
    // is not achieved, and REWARD_COMPLETE takes no ids. The last is allowed although 201 and 202
    // are not yet received: the check does not ask whether the group is complete.
    const struct {
        HomeOrderRewardRequestType type;
        HomeOrderScene::Ids ids;
        bool isAllowed;
    } cases[] = {
        { REWARD, { "201" }, true },
        { REWARD, { "201", "202" }, false },
        { REWARD, { "204" }, false },
        { REWARD_ALL, { "201", "202" }, true },
        { REWARD_ALL, { "201", "203" }, false },
        { REWARD_ALL, {}, false },
        { REWARD_COMPLETE, {}, true },
        { REWARD_COMPLETE, { "201" }, false },
        { NONE, {}, false },
    };
    for (const auto& [type, ids, isAllowed] : cases)
        EXPECT_EQ(HomeOrderScene::validateParameter(type, "2", ids), isAllowed) << testing::PrintToString(ids);

    putGroup("2", HomeOrderGroup::FINISHED);
    for (const auto& [type, ids, isAllowed] : cases)
        EXPECT_FALSE(HomeOrderScene::validateParameter(type, "2", ids));
}

TEST_F(MissionRecords, TheBadgeCountsWhatWaitsInGroupsThatAreUnderWay)
{
    auto badge = [] { return std::pair(HomeOrderBadge::current().count, HomeOrderBadge::current().hasLimitedGroup); };
    Masters::put("home_order_group", R"([{ "id": "4", "category": 2, "home_order_master_ids": ["401"],
        "complete_common_reward_master_id": "1001" }])");
    for (const char* id : { "2", "4", "77" })
        putGroup(id, HomeOrderGroup::OPEN);
    putMissions("2", { "201", "202" }, HomeOrder::ACHIEVED);
    putMissions("4", { "401" }, HomeOrder::RECEIVED);
    // Two achieved missions in group 2, and one more for group 4's own reward, since its only
    // mission is received.
    EXPECT_EQ(badge(), std::pair(3, true));

    Masters::put("home_order_group", R"([{ "id": "4", "category": 2, "schedule_master_ids": ["120001"] }])");
    EXPECT_EQ(badge(), std::pair(2, false));
    putGroup("2", HomeOrderGroup::FINISHED);
    EXPECT_EQ(badge(), std::pair(0, false));
}

}
