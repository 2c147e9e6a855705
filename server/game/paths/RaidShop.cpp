// What raid points buy.
#include "game/userdata/raids/resets.h"
#include "server/game/Area.h"
#include "server/game/Schedules.h"
#include "server/game/goods/Goods.h"
#include "server/game/raids/Price.h"
#include "server/game/raids/Spots.h"

namespace server {

namespace {

constexpr char SECTION[] = "raid_shop_item";
constexpr char ID[] = "raid_shop_item_master_id";
constexpr char COUNT[] = "exchanged_quantity";

// When the player last took each offer. A day's or a week's count ends with it.
Row openTimes(const Player& player)
{
    return getRaidNotes(player).open("exchanged_at");
}

// No timer clears the counts: this runs before they are shown or checked. A daily offer last taken
// before the latest daily reset drops to 0, while one taken after it keeps its count. Offers with
// neither cycle are never reset, so their limit holds for good.
void resetCounts(Call& call)
{
    for (const Row& taken : call.player.rows(SECTION)) {
        const std::string id = taken.text(ID);
        const std::string cycle = call.tables.find("raid_shop_item_master", id).text("purchase_limit_type");
        const bool isDaily = cycle == "daily";
        if ((isDaily || cycle == "weekly")
            && openTimes(call.player).time(id)
                < korvan::findReset(call.now, isDaily ? korvan::ResetCycle::DAILY : korvan::ResetCycle::WEEKLY))
            taken.set(COUNT, 0);
    }
}

void sendHistories(Call& call)
{
    resetCounts(call);
    call.send(SECTION);
}

// An offer gives the first of these that it has.
Item readGoods(const Row& offer)
{
    // The order decides: an offer with both a raid item and a unit gives the raid item.
    constexpr struct {
        const char* key;
        Good good;
        const char* idKey;
    } KINDS[] = {
        { "raid_item", Good::RaidItem, "raid_item_master_id" },
        { "unit", Good::Unit, "unit_master_id" },
        { "gacha_ticket", Good::GachaTicket, "gacha_ticket_master_id" },
    };
    for (const auto& [key, good, idKey] : KINDS) {
        // The loop returns at once, so only the first entry of a list counts. An empty list falls
        // through to the next kind.
        for (const Row& entry : offer.list(key))
            return { good, entry.integer("count"), entry.text(idKey), entry.integer("level"),
                entry.integer("skill_level") };
    }
    refuse(BAD_REQUEST, "the offer gives nothing");
}

void exchange(Call& call)
{
    const std::string id = call.params.text(ID);
    const Row offer = call.tables.find("raid_shop_item_master", id);
    require(offer, BAD_REQUEST, "no such offer");
    require(findWindow(call.tables, { offer.text("schedule_master_id") }, call.now).has_value(), OUT_OF_SCHEDULE,
        "the offer is over");
    // It must come before the limit is checked, or a count from an earlier day or week would
    // refuse the exchange.
    resetCounts(call);
    const Row taken = call.player.open(SECTION, ID, id);
    const int limit = offer.integer("purchase_count_limit");
    // A limit below 1 means none. With a limit of 3, counts of 0, 1 and 2 pass.
    require(limit < 1 || taken.integer(COUNT) < limit, BAD_REQUEST, "the player has had them all");

    payWithPoints(call, offer);
    giveWhole(call, readGoods(offer));

    taken.set(COUNT, taken.integer(COUNT) + 1);
    // The next resetCounts compares this time with the reset, so it has to change along with the
    // count.
    openTimes(call.player).setTime(id, call.now);
    call.send(SECTION, taken);
}

}

Area areaOfRaidShop()
{
    return { { { "raid/shop/histories", sendHistories }, { "raid/shop/exchange", exchange } } };
}

}
