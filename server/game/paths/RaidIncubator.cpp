// The incubators of the raids: each step is paid for, and a full one hands out its unit and begins anew.
#include "server/game/Area.h"
#include "server/game/Schedules.h"
#include "server/game/goods/Goods.h"
#include "server/game/raids/Price.h"

#include <algorithm>

namespace server {

namespace {

constexpr char ID[] = "raid_incubator_master_id";
constexpr char LAP_PRICES[] = "99042"; // while this schedule is open, each lap has a price of its own
constexpr int ANY_LAP = -1;

// How often a step succeeds in each way, by the weight of a campaign, and how many steps it then counts for.
constexpr struct {
    const char* name;
    int rate;
    const char* weightKey;
    int steps;
} SUCCESSES[] = {
    { "normal", 750, nullptr, 1 },
    { "great", 200, "big_success_weight", 2 },
    { "greater", 50, "super_big_success_weight", 3 },
};

struct Incubator {
    Row master;
    Row event; // the raid that it belongs to
    Row held;
    Row earned;
};

Incubator openIncubator(Call& call)
{
    const std::string id = call.params.text(ID);
    const Row master = call.tables.find("raid_incubator_master", id);
    require(master, BAD_REQUEST, "no such incubator");
    for (const Row& event : call.tables.all("raid_event_master")) {
        if (event.text("incubator_master_id") == id
            && findWindow(call.tables, { event.text("schedule_id") }, call.now).has_value())
            return { master, event, call.player.open("raid_incubator", ID, id),
                call.player.open("raid_incubator_earn_count", ID, id) };
    }
    refuse(OUT_OF_SCHEDULE, "its raid is over");
}

// A lap that the table forgets costs what all did.
Row findPrice(Call& call, const Incubator& incubator)
{
    if (!findWindow(call.tables, { LAP_PRICES }, call.now))
        return incubator.master;
    const int lap = incubator.earned.integer("count") + 1;
    for (const Row& price : call.tables.all("raid_incubator_material_master")) {
        const int last = price.integer("lap_number");
        if (price.text(ID) == incubator.master.text("id") && (last == ANY_LAP || last >= lap))
            return price;
    }
    return incubator.master;
}

const auto& drawSuccess(Call& call, const Row& campaign)
{
    std::vector<int> rates;
    for (const auto& success : SUCCESSES) {
        const double weight = success.weightKey && campaign ? campaign.real(success.weightKey) : 1;
        rates.push_back(static_cast<int>(success.rate * weight));
    }
    return SUCCESSES[call.random.drawByWeight(rates).value_or(0)];
}

void proceed(Call& call)
{
    const Incubator incubator = openIncubator(call);
    const int most = incubator.master.integer("max_incubator_point");
    const int progress = incubator.held.integer("progress");
    require(progress < most, BAD_REQUEST, "it is full");

    payWithPoints(call, findPrice(call, incubator));

    const auto& success = drawSuccess(call, findCampaign(call, incubator.event, "incubator"));
    const int gained = success.steps * incubator.master.integer("increase_incubator_point");
    incubator.held.set("progress", std::min(progress + gained, most));
    call.send("raid_incubator", incubator.held);
    call.answer.set("success_type", success.name);
}

void earn(Call& call)
{
    const Incubator incubator = openIncubator(call);
    require(incubator.held.integer("progress") >= incubator.master.integer("max_incubator_point"), BAD_REQUEST,
        "it isn't full yet");
    const Row unit = incubator.master.object("reward_unit");
    giveWhole(call,
        { Good::Unit, unit.integer("count"), unit.text("unit_master_id"), unit.integer("level"),
            unit.integer("skill_level") });
    incubator.held.set("progress", 0);
    incubator.earned.set("count", incubator.earned.integer("count") + 1);
    call.send("raid_incubator", incubator.held);
    call.send("raid_incubator_earn_count", incubator.earned);
}

}

Area areaOfRaidIncubator()
{
    return { { { "raid/incubator/proceed", proceed }, { "raid/incubator/earn", earn } } };
}

}
