// Gems for money: what is on offer, the orders, and what a paid order brings.
#include "game/userdata/clock/Time.h"
#include "server/game/Area.h"
#include "server/game/Schedules.h"
#include "server/game/goods/MonthCard.h"

#include <fmt/chrono.h>

namespace server {

namespace {

constexpr int NOT_PAID = 19140111;
constexpr int ALREADY_COMMITTED = 19140113;
constexpr int OFFER_HAS_ENDED = 19140124;

constexpr char ORDERS[] = "gem_order"; // they outlive their player's next device
constexpr char PURCHASES[] = "gem_purchases"; // a player's, by product

// Counts by product id, raised by deliver when an order is paid and not when it is placed.
Row getPurchaseCounts(const Call& call)
{
    return call.player.notes.object(PURCHASES);
}

// How often the player may still buy a product that has a limit.
int countLeft(const Call& call, const Row& product)
{
    // With a limit of 3 and one purchase, 2 are left. A limit of 0 stands for no limit and gives 0
    // or less here, so callers must look at the limit first or cut the result off at 0.
    return product.integer("limit") - getPurchaseCounts(call).integer(product.text("id"));
}

bool isOnSale(const Call& call, const Row& product)
{
    const bool isUsedUp = product.integer("limit") > 0 && countLeft(call, product) <= 0;
    // The row itself is part of the test, so an empty one is not on sale.
    return product && !isUsedUp && isOnSchedule(call.tables, product, call.now);
}

// The client reads these in its own time zone, which is this one while both run on one machine.
std::string describeTime(std::time_t time)
{
    return fmt::format("{:%Y-%m-%d %H:%M:%S}", fmt::localtime(time));
}

Row describe(const Call& call, const Row& product)
{
    const int charge = product.integer("charge_gem");
    const int increase = product.integer("increase_gem");
    const bool isFirstPurchase = product.flag("is_first_purchase"); // the client tells it by a count of 0
    const Row row = json::object();
    for (const char* key : { "name", "description", "thumbnail_url", "price" })
        row.set(key, product.text(key));
    // Kept as numbers in the table but sent as strings, like the gem counts below.
    for (const char* key : { "campaign_type", "campaign_mode", "priority" })
        row.set(key, std::to_string(product.integer(key)));
    row.set("product_id", product.text("id"));
    row.set("charge_gem", std::to_string(charge));
    row.set("increase_gem", std::to_string(increase));
    // For 60 charged and 10 added gems the three fields read "60", "10" and "70".
    row.set("total_gem", std::to_string(charge + increase));
    row.set("consumable", product.integer("limit") > 0 ? "0" : "1");
    // The cut at 0 matters for products without a limit: after two purchases countLeft gives -2,
    // and "0" is sent.
    row.set("limited_count", std::to_string(isFirstPurchase ? 0 : std::max(countLeft(call, product), 0)));
    // Left out altogether when the product lacks them, rather than sent empty.
    for (const char* key : { "default_price", "default_product_id" }) {
        if (product.has(key))
            row.set(key, product.text(key));
    }
    // An end of 0 means that there is none to show, and then both fields are missing.
    if (const std::time_t end = findWindowEnd(call.tables, product.texts("schedule_ids"), call.now)) {
        row.set("end_datetime", describeTime(end));
        row.set("limitedDatetime", describeTime(end));
    }
    return row;
}

void listProducts(Call& call)
{
    call.answer.set("success", true);
    // True until the first purchase is delivered; json_object_size gives 0 for a missing object
    // too.
    call.answer.set("welcome", json_object_size(getPurchaseCounts(call)) == 0);
    // Set before the loop, so that the answer has a list even when nothing is on sale.
    call.answer.set("products", json::array());
    for (const Row& product : call.world.ownTables.all("gem_shop")) {
        if (isOnSale(call, product))
            call.answer.append("products", describe(call, product).get());
    }
}

void order(Call& call)
{
    const Row product = call.world.ownTables.find("gem_shop", call.params.text("product_id"));
    require(product, BAD_REQUEST, "no such product");
    require(isOnSale(call, product), OFFER_HAS_ENDED, "This offer has ended.");
    // Compared as text with the table, so an order made from an older list is refused once the
    // price has changed.
    require(call.params.text("price") == product.text("price"), OFFER_HAS_ENDED, "The price has changed.");

    // The number of orders so far is the next id: after "0" to "6" comes "7". This holds as long
    // as no order is removed, for then a number would come up twice and open an existing order.
    const std::string id = std::to_string(call.store.count(ORDERS));
    const Row order = call.store.open(ORDERS, id);
    order.set("user_id", call.player.id);
    order.set("product", json::deepCopy(product)); // whatever the table says by the time it is paid
    call.answer.set("success", true);
    call.answer.set("purchase_id", id);
}

void extendTicket(Call& call, const std::string& label)
{
    const Row ticket = call.player.open("monthly_ticket", "amenity_label", label);
    const std::time_t held = ticket.time("ticket_end_datetime");
    // A ticket that has run out starts anew now, while one still running keeps its start.
    if (held < call.now)
        ticket.set("ticket_start_datetime", call.now);
    // Time still held isn't lost: with 10 days left the ticket ends in 40 days, and after it has
    // run out, in 30.
    ticket.set("ticket_end_datetime", std::max(held, call.now) + 30 * korvan::Time::DAY);
    call.send("monthly_ticket", ticket);
}

void deliver(Call& buyer, const Row& product)
{
    // Charged and added gems are given as one amount of the same good; they stay apart just in the
    // answer of commit.
    give(buyer, { Good::Hc, product.integer("charge_gem") + product.integer("increase_gem") });
    if (product.flag("is_month_card"))
        extendMonthCard(buyer);
    if (product.has("ticket"))
        extendTicket(buyer, product.text("ticket"));
    // Feeds the limit in countLeft and ends the welcome in listProducts.
    const Row counts = buyer.player.notes.open(PURCHASES);
    counts.set(product.text("id"), counts.integer(product.text("id")) + 1);
}

// Orders once named their product only, and may still wait for their payment.
Row findOrdered(const Call& call, const Row& order)
{
    return order.has("product") ? order.object("product")
                                : call.world.ownTables.find("gem_shop", order.text("product_id"));
}

// Whoever sends the receipt, the gems go to the player who ordered, and only once.
void commit(Call& call)
{
    const std::string id = call.params.text("purchase_id");
    const Row order = call.store.find(ORDERS, id);
    // The receipt must match the order's id: purchase "7" goes with "trade-7". An unknown order
    // gets the same refusal.
    require(order && call.params.text("receipt_id") == "trade-" + id, NOT_PAID, "no such payment");
    require(!order.flag("is_committed"), ALREADY_COMMITTED, "the purchase is committed");
    // Marked before anything is delivered, so a second commit of the order stops at the check
    // above.
    order.set("is_committed", true);

    const Row product = findOrdered(call, order);
    // Decides whose call the goods go through. The answer belongs to the caller in either case.
    const bool isBuyer = order.text("user_id") == call.player.id;
    if (isBuyer) {
        deliver(call, product);
    } else {
        Call buyer = call.onBehalfOf(call.findPlayer(order.text("user_id")));
        deliver(buyer, product);
    }

    call.send("hard_currency");
    call.answer.set("success", true);
    call.answer.set("purchase_commit_detail",
        json::object({ { "purchase_id", id }, { "transaction_charge_gem", product.integer("charge_gem") },
            { "transaction_free_gem", product.integer("increase_gem") } }));
    // The expiry is read from the caller, so it is told just when the caller is the one whose card
    // was extended.
    if (isBuyer && product.flag("is_month_card"))
        call.answer.set("month_card", getMonthCardExpiry(call));
}

}

Area areaOfGemShop()
{
    return {
        .paths = {
            { "payment/product_list", listProducts },
            { "payment/purchase", order },
            { "payment/purchase_commit", commit },
        },
        .onUserData = sendMonthCard,
        .onAnswer = payMonthCard,
    };
}

}
