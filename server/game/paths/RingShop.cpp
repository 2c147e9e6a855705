/*
 * Exchanges rings for an item of a ring shop. The shop and the item come from the master tables;
 * the item must be on offer, the player must have earned it, and the price in the request must
 * match, before any rings are taken. Then the goods are given and the purchase is counted in the
 * player's own row. The next exchange reads that count back to hold the item to its purchase
 * limit.
 */
#include "server/game/Area.h"
#include "server/game/Schedules.h"
#include "server/game/gacha/Offers.h"
#include "server/game/goods/Units.h"
#include "server/game/quests/QuestBooks.h"

#include <algorithm>

namespace server {

namespace {

constexpr char COUNTS[] = "user_ring_shop_purchase_count";

bool hasCleared(const Call& call, const Row& condition)
{
    const std::string quest = condition.text("quest_master_id");
    const Row achieved = call.player.find("quest_difficulty_achievement", "quest_id", quest);
    // A higher difficulty than the one asked for also counts: a condition of 2 is met by a cleared
    // 3.
    return isCleared(call.player, quest) && achieved.integer("cleared_difficulty") >= condition.integer("difficulty");
}

bool hasAchieved(const Call& call, const Row& condition)
{
    return findBook(call.player, condition.text("quest_master_id"))
        .lists(book::MISSIONS, condition.text("quest_mission_master_id"));
}

bool meetsAll(Call& call, const std::vector<Row>& conditions, bool (*isMet)(const Call&, const Row&))
{
    // An empty list is met, so an item without conditions is open to everybody.
    return std::ranges::all_of(conditions, [&](const Row& condition) { return isMet(call, condition); });
}

bool isListed(Call& call, const Row& item)
{
    const int limit = item.integer("purchase_count_limit");
    const int bought = call.player.find(COUNTS, "item_id", item.text("id")).integer("count");
    // A negative limit stands for no limit. With a limit of 3, the fourth purchase is refused,
    // because bought is then 3 and no longer below it.
    return isOnSchedule(call.tables, item, call.now) && (limit < 0 || bought < limit)
        && meetsAll(call, item.list("visible_quest_difficulty_clear_list"), hasCleared);
}

void exchange(Call& call)
{
    const Row shop = call.tables.find("ring_shop", call.params.text("shop_id"));
    const std::string id = call.params.text("item_id");
    // An item that this shop doesn't list becomes an empty row, which the next check refuses, so
    // it can't be bought under another shop's id.
    const Row item = shop.lists("ring_shop_item_ids", id) ? call.tables.find("ring_shop_item", id) : Row();
    require(item && isRingShopOpen(call, shop) && isListed(call, item), OUT_OF_SCHEDULE, "it is no longer to be had");
    require(meetsAll(call, item.list("buyable_quest_difficulty_clear_list"), hasCleared)
            && meetsAll(call, item.list("buyable_quest_mission_list"), hasAchieved),
        BAD_REQUEST, "the player hasn't earned it yet");
    require(call.params.integer("ring") == item.integer("price"), PRICE_HAS_CHANGED, "the player saw another price");
    take(call, { Good::Ring, item.integer("price") });
    for (const Item& good : readItems(item))
        giveWhole(call, good);

    const Row bought = call.player.open(COUNTS, "item_id", id);
    bought.set("count", bought.integer("count") + 1);
    call.send(COUNTS, bought);
}

}

Area areaOfRingShop()
{
    return { { { "ring_shop", exchange } } };
}

}
