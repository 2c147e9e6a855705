/*
 * Checks which unit stories can be read and what reading them pays. The tests meet a story's
 * conditions by writing to the player's data, with a cleared quest or a gift, and then read it
 * through the server's call.
 */
#include "tests/server/Riding.h"

namespace {

using namespace riding;
using server::Call;

struct UnitStories : testing::Test {
    int read(const char* id) const
    {
        return rider.call("unit_novel/read", json::object({ { "unit_novel_master_id", id } })).getErrorCode();
    }
    // Marks the quest as cleared in the player's book without riding it.
    void clear(const char* questId) const
    {
        rider.act([&](Call& call) { openQuest(call, questId).set(server::book::STATUS, server::book::CLEARED); });
    }

    support::LocalServer server;
    Rider rider{ server };
};

}

TEST_F(UnitStories, OnlyWhatIsReleasedCanBeRead)
{
    constexpr int BAD_REQUEST = 10100102, OUT_OF_SCHEDULE = 10100211;
    EXPECT_EQ(read("77"), BAD_REQUEST);
    EXPECT_EQ(read("7"), OUT_OF_SCHEDULE);
    EXPECT_EQ(read("2"), BAD_REQUEST) << "the one before it is unread";
    EXPECT_EQ(read("5"), BAD_REQUEST) << "its quest isn't cleared";
    EXPECT_EQ(read("4"), BAD_REQUEST) << "neither its unit nor its artifact is there";
    clear("10103");
    // The artifact alone is enough for "4"; no unit is given here.
    rider.act([](Call& call) { give(call, { Good::Artifact, 1, "6" }); });
    EXPECT_EQ(read("5"), 0);
    EXPECT_EQ(read("4"), 0);
}

TEST_F(UnitStories, EachRewardIsPaidOnce)
{
    auto purse = [&] {
        return fmt::format("{} {} {} {} {} {}", rider.count(Good::Hc), rider.count(Good::Sc1), rider.count(Good::Sc2),
            rider.count(Good::Kioku), rider.count(Good::Unit, "39"), rider.count(Good::GachaTicket, "3"));
    };
    clear("10103");
    rider.act([](Call& call) { give(call, { Good::Artifact, 1, "6" }); });
    rider.act([](Call& call) { give(call, { Good::Unit, 1, "6" }); });
    // Counted after the gifts, so that only the stories' pay is added. The 3 2 1 below are whole
    // amounts, not gains.
    const int hc = rider.count(Good::Hc), sc1 = rider.count(Good::Sc1), sc2 = rider.count(Good::Sc2);
    const std::string paid = fmt::format("{} {} {} 3 2 1", hc + 1, sc1 + 2000, sc2 + 50);
    // The second round is answered with 0 again but must leave the purse as it was. "1" has to
    // come before "2".
    for (int time = 0; time < 2; ++time) {
        for (const char* id : { "1", "2", "4", "5", "6" })
            EXPECT_EQ(read(id), 0) << id;
        EXPECT_EQ(purse(), paid);
    }
    EXPECT_EQ(rider.look().find("unit_novel_book", "unit_novel_master_id", "2").integer("status"), 2);
}
