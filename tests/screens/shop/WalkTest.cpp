/*
 * Plays through the shop in one process and compares the purchases in a second one that starts on
 * the same folder. The first game ends with its process, so only what was stored can carry its
 * state over. The description that it writes into the folder is the measure for the second game.
 */
#include "engine/files/Files.h"
#include "game/userdata/UserData.h"
#include "game/userdata/shop/MonthlyTicket.h"
#include "tests/support/ChildProcess.h"
#include "tests/support/Game.h"

#include <fmt/format.h>

using namespace korvan;

namespace {

// But for the gems, to which the month card adds.
std::string describePurchases()
{
    const UserData* player = UserData::getInstance();
    const auto ticket = player->getMonthlyTicket("season_pass");
    // Without a ticket the end counts as 0, so a ticket lost in the restart shows as a difference.
    return fmt::format("ticket until {}, month card until {}, {} units, {} friends",
        ticket ? ticket->getTicketEndDatetime() : 0, player->getMonthCardExpiredDate(),
        player->getLimitOfHoldingUnits(), player->getMaxFriendBoxSize());
}

}

TEST(ShopWalk, BuysAllThatTheShopSellsAndARestartKeepsIt)
{
    const support::TempFolder folder;
    ASSERT_TRUE(support::runInChildProcess([&] {
        support::Game game(folder);
        EXPECT_TRUE(game.walk("shop"));
        game.settle();
        folder.write("purchases", describePurchases());
    }));

    support::Game game(folder);
    ASSERT_TRUE(game.reachHome());
    EXPECT_TRUE(game.waitForText("29 d left")) << "the home has a mark for the ticket";
    EXPECT_EQ(describePurchases(), engine::files::read(folder.path("purchases")).value_or(""));
}
