#include "server/game/state/Friendships.h"
#include "tests/server/Riding.h"

namespace {

using namespace riding;

class Friends : public testing::Test {
protected:
    int ask(const std::string& otherId) const
    {
        return rider.call("friend/request", json::object({ { "user_id", otherId }, { "reason", "quest" } }))
            .getErrorCode();
    }

    // Makes friends with sample riders until the box is full.
    static void fillBox(const Rider& player)
    {
        player.act([](server::Call& call) {
            for (int id = 90001; id <= 90040; ++id)
                server::befriend(call.player, call.findPlayer(std::to_string(id)), call.now);
        });
    }

    support::LocalServer server;
    Rider rider{ server };
    Rider other{ server };
};

}

TEST_F(Friends, ARequestWaitsInTheOthersBoxOnce)
{
    EXPECT_EQ(ask(other.id), 0);
    const auto requests = other.look().rows("friend_request_box");
    ASSERT_EQ(requests.size(), 1u);
    EXPECT_EQ(requests.front().text("id"), rider.id);
    EXPECT_TRUE(requests.front().object("leader_unit"));
    EXPECT_EQ(ask(other.id), 10460104);
}

TEST_F(Friends, ARequestThatLeadsNowhereIsRefused)
{
    EXPECT_EQ(ask("nobody"), server::BAD_REQUEST);
    EXPECT_EQ(ask(rider.id), server::BAD_REQUEST);
    fillBox(other);
    EXPECT_EQ(ask(other.id), 10460102);
    fillBox(rider);
    EXPECT_EQ(ask(other.id), 10460103);
    EXPECT_EQ(ask("90001"), 10460101);
}
