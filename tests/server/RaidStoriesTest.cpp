/*
 * Checks the gate on reading raid stories: a story needs enough fought battles and the one before
 * it read, and it pays only at its first reading.
 */
#include "tests/server/Riding.h"

namespace {

using namespace riding;

Row naming(const char* storyId)
{
    return json::object({ { "raid_story_master_id", storyId } });
}

}

TEST(RaidStories, AreReadInTheirOrderAfterEnoughBattlesAndPaidOnce)
{
    support::LocalServer server;
    const Rider rider(server);
    const auto read = [&](const char* storyId) { return rider.call("raid/story", naming(storyId)).getErrorCode(); };
    const auto fight = [&](int battles) {
        rider.act([&](server::Call& call) {
            call.player.open("raid_battle_count", "raid_event_master_id", "10001").set("count", battles);
        });
    };
    EXPECT_EQ(read("99"), server::BAD_REQUEST);
    EXPECT_EQ(read("2"), server::BAD_REQUEST) << "no battle yet";
    fight(1);
    EXPECT_EQ(read("2"), server::BAD_REQUEST) << "the section before it is new";
    EXPECT_EQ(read("1"), 0);
    EXPECT_EQ(read("3"), server::BAD_REQUEST) << "the story before it is new";

    const int drops = rider.count(Good::Sc1);
    // Both readings succeed, but the flag is true only after the one that pays. The single gain of
    // 3000 checked after the loop shows that the second reading added nothing.
    for (const bool isPaid : { true, false }) {
        EXPECT_EQ(read("2"), 0);
        EXPECT_EQ(rider.look().find("raid_story_book", "raid_story_master_id", "2").flag("is_reward_gained"), isPaid);
    }
    EXPECT_EQ(rider.count(Good::Sc1), drops + 3000);

    // With two battles fought, story 4 still waits for story 3, so the same call fails before that
    // reading and succeeds after it.
    fight(2);
    EXPECT_EQ(read("4"), server::BAD_REQUEST) << "its chapter isn't open";
    EXPECT_EQ(read("3"), 0);
    EXPECT_EQ(read("4"), 0);
}
