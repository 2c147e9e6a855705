// A purchase of gems, met by trouble at each of its calls.
#include "game/screens/shop/ShopTierDialog.h"
#include "game/screens/shop/UnfinishedPurchase.h"
#include "tests/title/trouble/CalmPlayer.h"
#include "tests/title/trouble/Trouble.h"

using namespace korvan;
using namespace support;

namespace {

constexpr char PACK[] = "45 gems";

void press(Game& game, const char* text)
{
    ASSERT_TRUE(game.waitForText(text)) << text;
    game.wait(1.1f); // the cards rest for a second
    game.tapText(text);
}

void buyGems(Game& game)
{
    ShopTierDialog::open();
    press(game, PACK);
}

// The shop settles what has been paid and not confirmed.
void refreshShop(Game& game)
{
    ShopTierDialog::open();
    if (!UnfinishedPurchase::getAll().empty())
        press(game, "OK"); // it says that purchases wait
    press(game, "Refresh");
    EXPECT_TRUE(CalmPlayer(game).playUntil([&] { return game.shows("Up to date"); }));
}

const Moment MOMENTS[] = {
    { "Order", "payment/purchase", buyGems, { { "gems", 0 } }, refreshShop },
    { "Payment", "payment/purchase_commit", buyGems, { { "gems", 45 } }, refreshShop },
};

}

INSTANTIATE_TEST_SUITE_P(Purchase, Troubled, inEachTrouble(MOMENTS), nameOfTrouble);
