// Keys that open quests, and points that rides earn.
#include "tests/server/Riding.h"

namespace {

using namespace riding;
constexpr int HOUR = 3600;
constexpr int OUT_OF_SCHEDULE = 10100211;

// The section is the same in each request, so the quest id alone tells the quests apart.
korvan::JsonPtr idsOf(const char* quest)
{
    return json::object({ { "quest_id", quest }, { "section_id", "4306" } });
}

}

TEST(QuestOpenings, LetAQuestInForAnHourThreeTimesADay)
{
    support::LocalServer server;
    const Rider rider(server, "veteran");
    const auto open = [&](const char* quest, const char* price = "key") {
        return rider.call(std::string("quest/open/") + price, idsOf(quest)).getErrorCode();
    };
    const auto start = [&] { return rider.call("quest/start", startOf("430601")).getErrorCode(); };
    // Both counts are taken before anything is paid, so that the prices below show as differences:
    // one key, or 5 gems.
    const int keys = rider.count(Good::QuestKey);
    const int gems = rider.count(Good::Hc);

    EXPECT_EQ(start(), OUT_OF_SCHEDULE);
    EXPECT_EQ(open("430601"), 0);
    EXPECT_EQ(open("430601"), 0) << "it is open already";
    EXPECT_EQ(rider.count(Good::QuestKey), keys - 1);
    EXPECT_EQ(start(), 0);

    server.game.advanceTime(HOUR);
    // Exactly 3600 seconds after the opening the quest is shut again, so the end of the hour
    // doesn't belong to it.
    EXPECT_EQ(start(), OUT_OF_SCHEDULE);
    EXPECT_EQ(open("430601", "hc"), 0);
    EXPECT_EQ(rider.count(Good::Hc), gems - 5);
    server.game.advanceTime(HOUR);
    EXPECT_EQ(open("430601"), 0);
    server.game.advanceTime(HOUR);
    // Key, gems and key were three paid openings. The repeat while the quest was open took no key
    // and used up no turn, or the third would already have been refused.
    EXPECT_EQ(open("430601"), 10610104);
    server.game.advanceTime(24 * HOUR);
    EXPECT_EQ(open("430601"), 0);

    EXPECT_EQ(open("430501"), 10610103) << "no key fits";
    EXPECT_EQ(open("430301"), 10610103) << "its time has come, so nothing is to be paid";
    // With both purses empty, each way of paying answers with its own code.
    rider.act([](server::Call& call) {
        server::take(call, { Good::QuestKey, server::countHeld(call, Good::QuestKey) });
        server::take(call, { Good::Hc, server::countHeld(call, Good::Hc) });
    });
    EXPECT_EQ(open("430401"), 10610101);
    EXPECT_EQ(open("430401", "hc"), 10610102);
}

TEST(EventPoints, AddUpAtEveryRideAndPayEachRewardOnce)
{
    support::LocalServer server;
    const Rider rider(server, "veteran");
    const auto missions = R"({"cleared_event_point_mission_list": ["4", "1", "3"]})"; // 3 belongs to another quest
    const int coins = rider.count(Good::Sc1);
    const auto first = ride(rider, startOf("430201"), missions);
    const Row standing = Row(first.list("quest_mission_event").at(0)).object("data");
    EXPECT_EQ(standing.text("event_point_master_id"), "1");
    EXPECT_EQ(standing.integer("point"), 70);
    EXPECT_EQ(first.texts("event_point_reward_master_ids"), std::vector<std::string>{ "1" });
    // At least 2000, because the ride may bring coins of its own besides the reward.
    EXPECT_GE(rider.count(Good::Sc1), coins + 2000);

    const auto second = ride(rider, startOf("430201"), missions);
    // The same missions earn their 70 points again, but reward "1" has been paid and isn't listed
    // a second time.
    EXPECT_EQ(rider.look().row("quest_mission_event").integer("point"), 140);
    EXPECT_TRUE(second.texts("event_point_reward_master_ids").empty());

    ride(rider, startOf("430101"), missions);
    EXPECT_EQ(rider.look().row("quest_mission_event").integer("point"), 140) << "that quest earns none";
    // Makes the stored points belong to another campaign. The next ride then counts from 0 to 70
    // and doesn't go on from 140 to 210.
    rider.act([](server::Call& call) { call.player.row("quest_mission_event").set("event_point_master_id", "0"); });
    ride(rider, startOf("430201"), missions);
    EXPECT_EQ(rider.look().row("quest_mission_event").integer("point"), 70) << "a new campaign starts at 0";
}
