/*
 * Lists and sells the bikes of the shop. An item joins two rows with the same id: the server's own
 * "bike_shop" row names the skin and the main parts, while "bike_shop_product" brings the
 * schedule, the order and the prices. For a purchase, buy looks both up again, lets takePrice
 * count it and work out the price, and compares that with the price in the call before it takes
 * payment and gives the goods.
 */
#include "server/game/Area.h"
#include "server/game/GameDay.h"
#include "server/game/Schedules.h"
#include "server/game/goods/Bikes.h"

#include <algorithm>

namespace server {

namespace {

// Applies once the last price of the list is reached; before that, one is sold at a time.
constexpr int MOST_AT_ONCE = 10;

// Sets and parts are counted and priced apart.
struct Counter {
    const char* offer; // in the product's row
    const char* countKey;
};

constexpr Counter SETS{ "bike_set", "bike_set_count" };
constexpr Counter PARTS{ "bike_parts", "bike_parts_count" };

// An item without a product row counts as not on sale, so the list leaves it out.
bool isOnSale(Call& call, const Row& product)
{
    return product && isOnSchedule(call.tables, product, call.now);
}

// Daily goods go with the day, others with the schedule that offers them. 0 for no end.
std::time_t getDueTime(Call& call, const Row& product)
{
    const bool isDaily = product.text("sell_type") == "daily";
    return isDaily ? GameDay::endOf(call.now) : findWindowEnd(call.tables, product.texts("schedule_ids"), call.now);
}

void listItems(Call& call)
{
    std::vector<std::pair<int, Row>> offered;
    for (const Row& item : call.world.ownTables.all("bike_shop")) {
        const Row product = call.tables.find("bike_shop_product", item.text("id"));
        if (!isOnSale(call, product))
            continue;
        const Row row = json::object({ { "id", item.text("id") }, { "bike_shop_product_master_id", item.text("id") },
            { "bike_skin_master_id", item.text("bike_skin_master_id") },
            { "bike_main_parts_master_id", item.text("bike_main_parts_master_id") },
            { "due_timestamp", getDueTime(call, product) } });
        offered.emplace_back(product.integer("order"), row);
    }
    // Highest "order" first, and equal ones stay as the table has them. Orders 1, 3, 2 are sent as
    // 3, 2, 1, so the device shows 1 at the top.
    std::ranges::stable_sort(offered, std::greater(), [](const auto& entry) { return entry.first; });

    // The whole line-up, as bare rows. The device lists the last one first.
    call.answer.set("bike_shop_item", json::array());
    for (const auto& [order, row] : offered)
        call.answer.append("bike_shop_item", row.get());
}

// The price list goes by earlier purchases, and its last entry holds from then on. With 100, 200,
// 300 the first copy costs 100 and the second 200; after that up to ten are sold at once for 300
// each, so four cost 1200.
int takePrice(Call& call, const Row& product, const Counter& counter, int copies)
{
    const std::vector<Row> offers = product.list(counter.offer);
    require(!offers.empty(), BAD_REQUEST, "the product isn't sold that way");
    const std::string priceId = offers.back().text("bike_shop_price_master_id");
    const std::vector<int> prices = call.tables.find("bike_shop_price", priceId).integers("price_list");
    require(!prices.empty(), BAD_REQUEST, "it has no price");

    const Row bought = call.player.open("bike_shop_count", "bike_shop_product_master_id", product.text("id"));
    // Read before the count goes up, since the price depends on the purchases before this one.
    const size_t times = bought.integer(counter.countKey);
    const bool isDiscounted = times + 1 < prices.size();
    // All copies of a purchase get the same price, so while a later price is still to come only
    // one may be bought.
    require(copies >= 1 && copies <= (isDiscounted ? 1 : MOST_AT_ONCE), BAD_REQUEST, "that many aren't sold at once");
    bought.set(counter.countKey, bought.integer(counter.countKey) + copies);
    call.send("bike_shop_count", bought);
    return prices[std::min(times, prices.size() - 1)] * copies;
}

void buy(Call& call)
{
    const std::string id = call.params.text("bike_shop_item_id");
    const Row item = call.world.ownTables.find("bike_shop", id);
    const Row product = call.tables.find("bike_shop_product", id);
    require(item, BAD_REQUEST, "no such item");
    require(isOnSale(call, product), NOT_ON_SALE, "it is no longer on sale");

    const bool isSet = call.params.text("type") == "bike_set";
    for (const char* key : { "bike_skin_master_id", "bike_main_parts_master_id" })
        require(!isSet || call.params.text(key) == item.text(key), BAD_REQUEST, "the player saw another bike");
    // A set is a single copy, whatever "count" says.
    const int copies = isSet ? 1 : call.params.integer("count");
    const int price = takePrice(call, product, isSet ? SETS : PARTS, copies);
    require(call.params.integer("price") == price, PRICE_HAS_CHANGED, "the player saw another price");
    take(call, { Good::Hc, price });

    const std::string partsId = item.text("bike_main_parts_master_id");
    if (isSet) {
        addBike(call, item.text("bike_skin_master_id"), partsId);
        give(call, { Good::BikeSkin, 1, item.text("bike_skin_master_id") });
    } else {
        give(call, { Good::MainParts, copies, partsId });
    }
}

}

Area areaOfBikeShop()
{
    return { { { "bike/shop/list", listItems }, { "bike/shop/buy", buy } } };
}

}
