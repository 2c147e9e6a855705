/*
 * Walks through the friends screens with a whole game, once alone and once with two players who
 * meet on one server. The second test passes its state from one game to the next through a shared
 * folder, and its steps must keep their order: the first player has to exist before the second can
 * ask.
 */
#include "desktop/pilot/AutoRider.h"
#include "game/battle/rules/BikeState.h"
#include "game/battle/rules/party/BikeUnit.h"
#include "game/master/owned/Unit2.h"
#include "game/userdata/UserData.h"
#include "tests/support/ChildProcess.h"
#include "tests/support/Game.h"

using namespace korvan;

TEST(SocialWalk, AllOfItIsReachedFromTheHome)
{
    support::Game game;
    EXPECT_TRUE(game.walk("friends"));
}

TEST(SocialWalk, TwoPlayersBecomeFriendsAndOneRidesWithTheOthersUnit)
{
    support::TempFolder folder;
    // Each of the first two games gets a process of its own, so singletons such as UserData start
    // afresh for the next player.
    ASSERT_TRUE(support::runInChildProcess([&] {
        support::Game game(folder);
        game.server.startAs("settled");
        // Their first day at home begins with the ride.
        EXPECT_TRUE(game.reachTitle());
        game.tapToStart();
        EXPECT_TRUE(game.waitUntil([&] { return !game.server.arrivals("user_data").empty(); }));
    }));
    ASSERT_TRUE(support::runInChildProcess([&] {
        support::Game game(folder, support::NORMAL_DISPLAY, "second phone");
        EXPECT_TRUE(game.walk("friends-ask"));
        // The lent unit chosen here is the one that the ride must find as its supporter.
        game.server.game.act(UserData::getInstance()->getID(),
            [](server::Call& call) { call.player.row("rental_unit").set("rental_unit_free_id", "2"); });
    }));

    support::Game game(folder);
    ASSERT_TRUE(game.walk("friends-ride"));
    const auto lent = BikeState::getInstance()->getSupporterUnit();
    ASSERT_TRUE(lent);
    EXPECT_EQ(lent->getUnit()->getUnitMasterId(), "2");
    EXPECT_EQ(desktop::AutoRider(game).ride(), desktop::AutoRider::Outcome::WON);
}
