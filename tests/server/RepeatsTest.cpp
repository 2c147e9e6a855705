#include "server/game/goods/Goods.h"
#include "tests/server/Riding.h"
#include "tests/support/Device.h"
#include "tests/support/GameCalls.h"

using namespace riding;

TEST(Repeats, APurchaseWhoseAnswerWasLostIsPaidOnceHoweverOftenItIsSentAgain)
{
    support::LocalServer server;
    support::Device device;
    support::signUp();
    const Rider rider = Rider::withId(server, std::to_string(server::Players::FIRST_ID));
    rider.act([](server::Call& call) { server::give(call, { Good::MainParts, 5, "1" }); });
    const int before = rider.count(Good::MainParts, "1");
    const auto strengthen = [] {
        constexpr char PARAMS[] = R"({ "bike_id": "1", "bike_parts_type": "main", "bike_parts_master_id": "1" })";
        return support::call("bike/enhance", PARAMS)->isSuccess();
    };

    server.script("bike/enhance", support::fault::lostAnswer(), 2);
    EXPECT_FALSE(strengthen());
    EXPECT_FALSE(strengthen());
    EXPECT_TRUE(strengthen());
    const int price = before - rider.count(Good::MainParts, "1");
    EXPECT_EQ(price, 1);

    EXPECT_TRUE(strengthen()); // meant this time
    EXPECT_GT(before - rider.count(Good::MainParts, "1"), price);
}
