/*
 * Buys from a local server as the game does: an order gives a purchase id, and a commit with a
 * receipt for that id brings the goods. The fixture's helpers wrap these calls, and through act
 * the tests also change the tables, the stored orders and the player directly. The tests then
 * compare gems, error codes and the month card's days. The last one spends gems in the shop
 * instead of buying them.
 */
#include "engine/base/Calendar.h"
#include "server/game/GameDay.h"
#include "tests/server/Riding.h"

#include <set>

namespace {

using namespace riding;

constexpr std::time_t DAY = 24 * 60 * 60;
constexpr int NOT_ENOUGH_GEMS = 10200102;
constexpr int NOT_PAID = 19140111;
constexpr int ALREADY_COMMITTED = 19140113;
constexpr int OFFER_HAS_ENDED = 19140124;
constexpr char MONTH_CARD[] = "com.zelmar.korvan.card";
constexpr int CARD_GEMS = 10; // a day

class Shop : public testing::Test {
protected:
    static Rider::Answer order(const Rider& buyer, const std::string& product, const std::string& price)
    {
        return buyer.call("payment/purchase", json::object({ { "product_id", product }, { "price", price } }));
    }

    static Rider::Answer commit(const Rider& buyer, const std::string& id, const std::string& receipt)
    {
        return buyer.call(
            "payment/purchase_commit", json::object({ { "purchase_id", id }, { "receipt_id", receipt } }));
    }

    // The receipt that fits an order is "trade-" and its purchase id. Just the commit's answer
    // comes back, so a test that expects the order itself to be refused calls order.
    static Rider::Answer buy(const Rider& buyer, const std::string& product, const std::string& price)
    {
        const std::string id = order(buyer, product, price).text("purchase_id");
        return commit(buyer, id, "trade-" + id);
    }

    // Asks the server anew on every call, since the list changes with what the rider has bought.
    std::set<std::string> listProducts() const
    {
        std::set<std::string> ids;
        for (const Row& product : rider.call("payment/product_list").list("products"))
            ids.insert(product.text("product_id"));
        return ids;
    }

    // The table's own row, to sell something else from here on.
    void changeProduct(const std::string& id, const std::function<void(const Row&)>& change) const
    {
        rider.act([&](server::Call& call) { change(call.world.ownTables.find("gem_shop", id)); });
    }

    int gems() const { return rider.count(Good::Hc); }

    void setGems(int count) const
    {
        rider.act([=](server::Call& call) { call.player.row("hard_currency").set("hc", count); });
    }

    // Declared before the rider, which is built on it and has to be gone before it.
    support::LocalServer server;
    Rider rider{ server };
};

}

TEST_F(Shop, APaidOrderIsCreditedOnceToWhoeverOrdered)
{
    const Rider other(server);
    const int before = gems();
    const int others = other.count(Good::Hc);
    const std::string id = order(rider, "gems_medium", "19.99").text("purchase_id");
    const std::string second = order(rider, "gems_medium", "19.99").text("purchase_id");
    EXPECT_NE(id, second);
    // Three receipts that don't pay: one for an id that was never ordered, one that belongs to the
    // second order, and an empty one. None of them may bring gems or use up the order, which is
    // committed below.
    EXPECT_EQ(commit(rider, "999", "trade-999").getErrorCode(), NOT_PAID);
    EXPECT_EQ(commit(rider, id, "trade-" + second).getErrorCode(), NOT_PAID);
    EXPECT_EQ(commit(rider, id, "").getErrorCode(), NOT_PAID);
    EXPECT_EQ(gems(), before);

    // Another player commits the order. The gems go to the rider who ordered, while the answer
    // shows the sender's own count, unchanged.
    const auto answer = commit(other, id, "trade-" + id);
    EXPECT_EQ(answer.object("purchase_commit_detail").integer("transaction_free_gem"), 2);
    EXPECT_EQ(answer.list("hard_currency").front().object("data").integer("hc"), others);
    // The 22 include the 2 free ones that the answer names.
    EXPECT_EQ(gems(), before + 22);
    // The order was used up by the other player's commit, so the buyer's own commit is refused and
    // the count stays.
    EXPECT_EQ(commit(rider, id, "trade-" + id).getErrorCode(), ALREADY_COMMITTED);
    EXPECT_EQ(gems(), before + 22);
}

TEST_F(Shop, AnOrderBringsWhatItHasSoldWhateverBecomesOfTheProduct)
{
    const int before = gems();
    const std::string bag = order(rider, "gems_medium", "19.99").text("purchase_id");
    const std::string card = order(rider, MONTH_CARD, "30").text("purchase_id");
    // Both changes come between order and commit: the bag would now bring fewer gems, and the
    // card's row is empty. The commit has to go by what was kept with the order.
    changeProduct("gems_medium", [](const Row& product) { product.set("charge_gem", 1); });
    changeProduct(MONTH_CARD, [](const Row& product) { json_object_clear(product); });
    commit(rider, bag, "trade-" + bag);
    EXPECT_EQ(gems(), before + 22);
    EXPECT_TRUE(commit(rider, card, "trade-" + card).has("month_card"));
    // 22 for the bag, 30 for the card itself and 10 for its first day make 62.
    EXPECT_EQ(gems(), before + 52 + CARD_GEMS);
}

TEST_F(Shop, AnOrderThatNamesItsProductOnlyBringsWhatTheTableSells)
{
    const int before = gems();
    const std::string id = order(rider, "gems_medium", "19.99").text("purchase_id");
    // Turns the stored order into one that holds just the product's id, without the copy of the
    // product. The commit then has to look the product up in the table, and still brings 22.
    rider.act([&](server::Call& call) {
        const Row stored = call.store.open("gem_order", id);
        stored.erase("product");
        stored.set("product_id", "gems_medium");
    });
    EXPECT_EQ(commit(rider, id, "trade-" + id).getErrorCode(), 0);
    EXPECT_EQ(gems(), before + 22);
}

TEST_F(Shop, AnOfferIsRefusedOnceItIsUsedUpOrAtAnotherPrice)
{
    ASSERT_TRUE(listProducts().contains("gems_first"));
    // A wrong price gets the same code as an offer that is used up, and doesn't use the offer up:
    // the purchase for "6" below succeeds.
    EXPECT_EQ(order(rider, "gems_first", "1").getErrorCode(), OFFER_HAS_ENDED);
    EXPECT_EQ(order(rider, "gold", "1").getErrorCode(), 10100102);
    EXPECT_EQ(buy(rider, "gems_first", "6").getErrorCode(), 0);
    EXPECT_FALSE(listProducts().contains("gems_first"));
    EXPECT_EQ(order(rider, "gems_first", "6").getErrorCode(), OFFER_HAS_ENDED);

    // A Row takes dots in a key as a path, as in "data.id". The purchases of a product whose own
    // id has dots must be counted all the same, or the limit of 1 would never be reached.
    changeProduct(MONTH_CARD, [](const Row& product) { product.set("limit", 1); });
    EXPECT_EQ(buy(rider, MONTH_CARD, "30").getErrorCode(), 0);
    EXPECT_EQ(order(rider, MONTH_CARD, "30").getErrorCode(), OFFER_HAS_ENDED) << "its id has dots";

    buy(rider, "gems_week", "12");
    for (const Row& product : rider.call("payment/product_list").list("products")) {
        if (product.text("product_id") == "gems_week")
            EXPECT_EQ(product.text("limited_count"), "2");
    }
}

TEST_F(Shop, TheMonthCardPaysOnEachOfItsThirtyDays)
{
    // The key is missing for a player who never had a card. After a card has run out it is there
    // with an empty list, as the end of this test checks.
    EXPECT_FALSE(rider.call("user_data").has("month_card_bonus"));
    // The purchase brings 30 and the first day's 10 at once, so 40 in all.
    int expected = gems() + 30 + CARD_GEMS;
    const auto bought = buy(rider, MONTH_CARD, "30");
    // The day of the purchase counts as the first, so the thirtieth is 29 days later.
    const std::time_t lastDay = engine::secondsSince1970() + 29 * DAY;
    EXPECT_EQ(bought.text("month_card"), server::GameDay::at(lastDay).getText());
    rider.call("user_data");
    EXPECT_EQ(gems(), expected) << "the day of the purchase is the first";

    // Whether the game goes on over midnight or starts again.
    for (int day = 2; day <= 30; ++day) {
        // The first call of a new day pays the 10 and the second must not pay again. Days 2 to 29
        // are paid by a call of a running game, day 30 by the one that loads the player. With the
        // first day that makes 300 gems, besides the 30 at the purchase.
        server.game.advanceTime(DAY);
        rider.call(day < 30 ? "payment/product_list" : "user_data");
        rider.call("payment/product_list");
        EXPECT_EQ(gems(), expected += CARD_GEMS) << day;
    }
    // The thirty-first day: neither call pays any more.
    server.game.advanceTime(DAY);
    EXPECT_FALSE(rider.call("payment/product_list").has("month_card_bonus"));
    EXPECT_EQ(gems(), expected);
    const auto after = rider.call("user_data");
    EXPECT_TRUE(after.has("month_card_bonus") && after.list("month_card_bonus").empty());
}

TEST_F(Shop, TheMonthCardIsTheBuyersWhoeverCommitsIt)
{
    const Rider other(server);
    const std::string id = order(rider, MONTH_CARD, "30").text("purchase_id");
    const auto answer = commit(other, id, "trade-" + id);
    EXPECT_EQ(answer.getErrorCode(), 0);
    // The sender isn't told of a card, since it isn't theirs. The buyer learns of it from the next
    // user_data.
    EXPECT_FALSE(answer.has("month_card"));
    EXPECT_FALSE(other.call("user_data").has("month_card_bonus"));
    EXPECT_TRUE(rider.call("user_data").has("month_card_bonus"));
}

TEST_F(Shop, AGemRefillsStaminaAndEnlargesABoxUpToItsLimit)
{
    // One row for each thing a gem buys. set and get reach the stored value, before is where it
    // starts, after is what one gem makes of it, and at limit the purchase is refused with
    // fullCode. Stamina may pass its limit: 5 and a full 20 make 25. The unit box is cut off at
    // its limit: 1998 becomes 2000.
    const struct {
        const char* path;
        int fullCode;
        std::function<void(server::Call&, int)> set;
        std::function<int(const server::Player&)> get;
        int before;
        int after;
        int limit;
    } CASES[] = {
        { "shop/stamina", 10410101, [](auto& call, int value) { call.player.info().set("current_stamina", value); },
            [](const auto& player) { return player.info().integer("current_stamina"); }, 5, 25, 20 },
        { "shop/unit_box", 10420101,
            [](auto& call, int value) { call.player.info().set("max_number_of_units", value); },
            [](const auto& player) { return player.info().integer("max_number_of_units"); }, 1998, 2000, 2000 },
        { "shop/friend_box", 10420101,
            [](auto& call, int value) { call.player.open("user_setting", "setting_id", "5").set("status", value); },
            [](const auto& player) { return player.find("user_setting", "setting_id", "5").integer("status"); }, 0, 5,
            100 },
    };
    for (const auto& each : CASES) {
        SCOPED_TRACE(each.path);
        // The request says 0 gems, yet one is taken: 7 become 6 below.
        const Row params = json::object({ { "hc", 0 } });
        rider.act([&](server::Call& call) {
            // Stamina counts as full at 20 for this level. Dating it to now leaves no past time in
            // which it could have grown.
            call.player.info().set("level", 1);
            call.player.info().setTime("stamina_updated_at", call.now);
            each.set(call, each.before);
        });
        setGems(0);
        EXPECT_EQ(rider.call(each.path, params).getErrorCode(), NOT_ENOUGH_GEMS);
        setGems(7);
        EXPECT_EQ(rider.call(each.path, params).getErrorCode(), 0);
        EXPECT_EQ(each.get(rider.look()), each.after);
        EXPECT_EQ(gems(), 6);

        // At the limit the purchase is refused and costs nothing, so the count is still 6.
        rider.act([&](server::Call& call) { each.set(call, each.limit); });
        EXPECT_EQ(rider.call(each.path, params).getErrorCode(), each.fullCode);
        EXPECT_EQ(gems(), 6);
    }
    // Setting "5" holds the size of the friend box, as the last case above shows. A player may not
    // write it with the call for ordinary settings, or the box would grow without a gem.
    const Row setting = json::object({ { "setting_id", 5 }, { "status", 90 } });
    EXPECT_EQ(
        rider.call("user/setting", json::object({ { "setting_list", json::array({ setting.get() }) } })).getErrorCode(),
        10100102);
}
