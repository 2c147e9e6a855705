/*
 * Settles what raids cost a player: cost that grows back with time, raid points and units.
 * payForRide weighs the price by the campaign that findCampaign picks, takes the cost, and for a
 * raid's first ride the units as well. It asks the raid whether that has begun, so it has to run
 * before Raid::begin.
 */
#include "server/game/raids/Price.h"

#include "game/base/leadingNumber.h"
#include "game/master/raids/weighRaidCost.h"
#include "game/userdata/raids/RaidCost.h"
#include "game/userdata/raids/RaidCostUpdateController.h"
#include "server/game/Schedules.h"
#include "server/game/goods/Goods.h"
#include "server/game/goods/Units.h"
#include "server/game/goods/regrow.h"

namespace server {

namespace {

constexpr char COST[] = "cost";
constexpr char UPDATED_AT[] = "cost_updated_at";

void takeUnits(Call& call, const std::vector<Row>& units)
{
    for (const Row& unit : units)
        takeMaterial(call, unit.text("unit_master_id"), unit.integer("count"), { BAD_REQUEST, BAD_REQUEST });
}

}

Row findCampaign(const Call& call, const Row& event, std::string_view type)
{
    Row found;
    for (const Row& campaign : call.tables.all("raid_campaign_master")) {
        const bool runs = campaign.text("type") == type && campaign.lists("raid_event_id_list", event.text("id"))
            && findWindow(call.tables, campaign.texts("schedule_id_list"), call.now);
        // Ids are compared as numbers, since as text "9" would come after "10". With >= the later
        // row wins a tie.
        if (runs && korvan::leadingNumber(campaign.text("id")) >= korvan::leadingNumber(found.text("id")))
            found = campaign;
    }
    return found;
}

void regenerateRaidCost(const Call& call)
{
    constexpr int MAXIMUM = korvan::RaidCost::MAX_COST;
    const Row row = call.player.row("raid_cost");
    const Regrowth held =
        row.has(COST) ? Regrowth{ row.integer(COST), row.time(UPDATED_AT) } : Regrowth{ MAXIMUM, call.now };
    const Regrowth now = regrow(call.tables, "raid_cost_recovery",
        korvan::RaidCostUpdateController::DEFAULT_RECOVERY_TIME, held, MAXIMUM, call.now);
    // The points and the time up to which they are counted belong together: with the old time
    // kept, the next call would add the same points again.
    row.set(COST, now.points);
    row.setTime(UPDATED_AT, now.countedTo);
}

void payForRide(Call& call, const Raid& raid)
{
    const bool isFirst = !raid.hasBegun();
    const int price = raid.boss.integer(isFirst ? "raid_cost" : "raid_rescue_cost");
    const Row campaign = findCampaign(call, raid.event, "cost");
    const std::string seen = call.params.text("raid_campaign_master_id");
    // A client that names no campaign pays the price that holds now. One that names a campaign
    // which has ended meanwhile is refused before anything is taken.
    require(seen.empty() || seen == campaign.text("id"), PRICE_HAS_CHANGED, "the player saw another price");
    take(call,
        { Good::RaidCost,
            campaign ? korvan::weighRaidCost(price, static_cast<float>(campaign.real("raid_cost_weight"))) : price });
    if (isFirst)
        takeUnits(call, raid.boss.list("trigger_unit_list"));
}

void payWithPoints(Call& call, const Row& price)
{
    take(call, { Good::RaidPoint, price.integer("required_raid_point") }, BAD_REQUEST);
    takeUnits(call, price.list("required_unit_list"));
}

}
