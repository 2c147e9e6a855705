#include "game/battle/ride/BikeActionController.h"
#include "game/battle/rules/BikeQuest.h"
#include "game/battle/rules/enemy/BikeEnemy.h"
#include "tests/support/BattleScreen.h"
#include "tests/support/ChildProcess.h"
#include "tests/support/Game.h"

#include <fstream>

using namespace korvan;
using support::BattleScreen;
using Outcome = desktop::AutoRider::Outcome;

TEST(Run, TheFirstQuestIsRiddenFromItsLoadingToTheHome)
{
    support::Game game;
    ASSERT_TRUE(game.walk("first-ride"));
    const auto ends = game.server.arrivals("quest/end");
    ASSERT_EQ(ends.size(), 1u);
    EXPECT_EQ(ends[0].status, 200);
    EXPECT_EQ(BikeState::getInstance()->getFallCount(), 0);
    EXPECT_EQ(BikeState::getInstance()->load(), "");
}

TEST(Run, TheSameSeedsGiveTheSameEnd)
{
    support::TempFolder folder;
    const auto rideInto = [&](const char* file) {
        return support::runInChildProcess([&] {
            BattleScreen screen;
            ASSERT_TRUE(screen.start("10102"));
            ASSERT_EQ(screen.rider.ride(), Outcome::WON);
            const JsonPtr end = screen.server.arrivals("quest/end").at(0).params();
            // These two hold the time of day.
            json_object_del(end.get(), "quest_reward_signature");
            json_object_del(json_object_get(end.get(), "app_log"), "qsid");
            std::ofstream(folder.path(file)) << json::dump(end);
        });
    };
    const auto read = [&](const char* file) {
        return (std::stringstream() << std::ifstream(folder.path(file)).rdbuf()).str();
    };
    ASSERT_TRUE(rideInto("first") && rideInto("second"));
    EXPECT_NE(read("first"), "");
    EXPECT_EQ(read("first"), read("second"));
}

class Quest : public testing::TestWithParam<const char*> {};

TEST_P(Quest, IsWonByTheRider)
{
    BattleScreen screen;
    ASSERT_TRUE(screen.start(GetParam()));
    EXPECT_EQ(screen.rider.ride(), Outcome::WON);
}

// The riding lesson, a distant boss, a boss of several forms, the hardest road, and the lesson of shared runs.
INSTANTIATE_TEST_SUITE_P(Run, Quest, testing::Values("999", "20605", "30605", "40605", "70001"),
    [](const auto& info) { return info.param; });
