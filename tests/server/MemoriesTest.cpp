/*
 * Checks when a section opens for memories: the rider must have reached it and hold at least 5,
 * and opening it spends none of them. Each refusal has the same code, so the steps change one
 * condition at a time to show which one is missing.
 */
#include "tests/server/Riding.h"

namespace {

using namespace riding;

constexpr char SECTION[] = R"({"section_master_id": "1202"})";

}

TEST(Memories, OpenASectionOnceThereAreEnoughAndStayWithThePlayer)
{
    support::LocalServer server;
    const Rider rider(server);
    const auto hold = [&](int memories) {
        // Overwrites the count and doesn't add to it.
        rider.act([=](server::Call& call) { call.player.row("user_kioku").set("current_kioku", memories); });
    };
    hold(5);
    EXPECT_EQ(rider.call("kioku/unlock_section", json::parse(SECTION)).getErrorCode(), 10380103) << "not reached yet";

    rider.act([](server::Call& call) { server::openQuest(call, "120201"); });
    hold(4);
    EXPECT_EQ(rider.call("kioku/unlock_section", json::parse(SECTION)).getErrorCode(), 10380103);
    hold(5);
    // Opening the section again succeeds with the same list, and the section is not entered twice.
    for (int repeat = 0; repeat < 2; ++repeat) {
        const auto answer = rider.call("kioku/unlock_section", json::parse(SECTION));
        EXPECT_EQ(answer.getErrorCode(), 0);
        EXPECT_THAT(answer.list("unlock_section").front().object("data").texts("unlocked_section_master_ids"),
            testing::ElementsAre("1202"));
    }
    EXPECT_EQ(rider.count(Good::Kioku), 5);

    EXPECT_EQ(
        rider.call("kioku/unlock_section", json::parse(R"({"section_master_id": "101"})")).getErrorCode(), 10380103)
        << "it needs no memories";
}
