// The raids' bosses: their spots, the rides against them, the calls for rescue, and what a battle earns.
#include "game/userdata/raids/RaidCost.h"
#include "server/game/Area.h"
#include "server/game/quests/Run.h"
#include "server/game/raids/Attributes.h"
#include "server/game/raids/Helpers.h"
#include "server/game/raids/Price.h"
#include "server/game/raids/Rewards.h"
#include "server/game/raids/Spots.h"

#include <algorithm>

namespace server {

namespace {

constexpr int MOST_BATTLES = 5;
constexpr std::time_t LOADING_SECONDS = 60; // until a ride's own time runs
constexpr char COST_ITEM[] = "cost_recovery";
constexpr int COST_IS_FULL = 10650135;

Raid findNamed(Call& call)
{
    return Raid::get(call, call.params.text("raid_id"));
}

void refresh(Call& call)
{
    renewSpots(call);
    sendRaids(call);
}

// Players who have never been to the raids have no rows of them.
void sendKnownRaids(Call& call)
{
    if (call.player.notes.has("raids"))
        sendRaids(call);
}

bool isOfABoss(const Call& call, const std::string& questId)
{
    return std::ranges::any_of(
        call.tables.all("raid_enemy_master"), [&](const Row& boss) { return boss.text("quest_id") == questId; });
}

void enterMember(Call& call, const Raid& raid)
{
    if (raid.findMember(call.player.id))
        return;
    const bool isHost = raid.getHost() == call.player.id;
    require(isHost || isCalledTo(call, raid), BAD_REQUEST, "nobody has called the player");
    require(!raid.isFull(), RAID_IS_FULL, "the raid is full");
    const Row notes = getRaidNotes(call.player);
    require(notes.texts("joined").size() < MOST_BATTLES, BAD_REQUEST, "too many battles at once");
    notes.append("joined", raid.getId());
}

// A start whose battle never began, as the device says and no report denies, is made good by the next one. About the
// first ride of a host it says nothing: that start may come from the spot again, where a battle is always a new one.
bool isOwedRide(const Call& call, const Raid& raid)
{
    const Row member = raid.findMember(call.player.id);
    const bool isFirstOfHost = raid.getHost() == call.player.id && member.integer("rides") == 1;
    return member.flag("is_owed_ride") && (isFirstOfHost || call.params.integer("is_raid_retry") != 0);
}

void startRide(Call& call, Run& run)
{
    if (!call.params.has("raid_id"))
        return require(!isOfABoss(call, run.getQuestId()), BAD_REQUEST, "that quest needs a raid");
    const Raid raid = findNamed(call);
    require(raid.boss.text("quest_id") == run.getQuestId(), BAD_REQUEST, "the raid has another quest");
    // Whoever rides in a battle already may do so until it ends itself.
    require(raid.findMember(call.player.id) || isRaidOpen(call, raid.event), OUT_OF_SCHEDULE, "the raids have closed");
    raid.requireRunning(call.now);
    enterMember(call, raid);

    if (!isOwedRide(call, raid)) {
        // Then the device has shown no price, as it does after a start of which it has heard nothing.
        require(call.params.integer("is_raid_retry") == 0, PRICE_HAS_CHANGED, "no start has paid for the ride");
        const int limit = raid.boss.integer("battle_count_limit");
        const int rides = raid.findMember(call.player.id).integer("rides");
        require(limit < 1 || rides < limit, BAD_REQUEST, "no ride is left");
        payForRide(call, raid);
        if (!raid.hasBegun())
            raid.begin(call.now);
        raid.join(call.player).set("rides", rides + 1);
        const Row count = call.player.open("raid_battle_count", "raid_event_master_id", raid.event.text("id"));
        count.set("count", count.integer("count") + 1);
    }
    bringIntoForce(call, raid, run);
    const Row member = raid.findMember(call.player.id);
    member.set("is_owed_ride", true);
    member.setTime("ride_ends_at", call.now + raid.boss.integer("battle_time_limit") + LOADING_SECONDS);
    if (raid.getHost() == call.player.id && !call.params.text("rescue_target").empty())
        callForRescue(call, raid, call.params.text("rescue_target"));

    run.record.set("raid_id", raid.getId());
    run.record.object("drawn").set("raid", raid.describeBattle(call));
    sendRaids(call);
}

void endRide(Call& call, Run& run)
{
    const Raid raid = Raid::find(call, run.record.text("raid_id"));
    if (!raid)
        return;
    raid.applyReport(call.params.object("raid"));
    raid.record.setTime("struck_at", call.now);
    const Row member = raid.findMember(call.player.id);
    member.erase("is_owed_ride");
    member.erase("ride_ends_at");
    sendRaids(call);
}

void storeSnapshot(Call& call)
{
    const Raid raid = findNamed(call);
    const Row member = raid.findMember(call.player.id);
    require(member, BAD_REQUEST, "not a member of the raid");
    member.erase("is_owed_ride");
    const Row& record = raid.record;
    if (call.params.integer64("send_time") < record.integer64("send_time"))
        return;
    // A clock that runs ahead would shut out every later snapshot.
    record.set("send_time", std::min<int64_t>(call.params.integer64("send_time"), call.now));
    raid.applyReport(call.params);
}

void sendStatus(Call& call)
{
    call.answer.set("raid", findNamed(call).describeBattle(call));
}

void callOthers(Call& call)
{
    callForRescue(call, findNamed(call), call.params.text("rescue_target"));
}

void collect(Call& call)
{
    earnReward(call, findNamed(call));
}

// Whoever stays in the raids finds the next boss where one has been beaten.
void sendBadge(Call& call)
{
    if (json_object_size(getRaidNotes(call.player).object("spots")) > 0)
        renewSpots(call);
    sendRaids(call);
    const int calls = static_cast<int>(call.player.row("raid_rescue").list("rescue_list").size());
    call.send("raid_rescue_count", json::object({ { "raid_rescue_count", calls } }));
}

// The last item may lead past the maximum.
void recoverCost(Call& call)
{
    require(countHeld(call, Good::RaidCost) < korvan::RaidCost::MAX_COST, COST_IS_FULL, "nothing is lacking");
    for (const Row& chosen : call.params.list("raid_items")) {
        const Row item = call.tables.find("raid_item_master", chosen.text("raid_item_master_id"));
        const int count = chosen.integer("quantity");
        require(item.text("type") == COST_ITEM && count >= 1, BAD_REQUEST, "that restores no cost");
        take(call, { Good::RaidItem, count, item.text("id") });
        give(call, { Good::RaidCost, count * item.integer("value") });
    }
}

}

Area areaOfRaidBattles()
{
    return {
        .paths = {
            { "quest/raid_snapshot", storeSnapshot },
            { "raid/refresh", refresh },
            { "raid/battle_list/find", sendRaids },
            { "raid/battle/status", sendStatus },
            { "raid/badge", sendBadge },
            { "raid/rescue", callOthers },
            { "raid/reward/earn", collect },
            { "raid/cost/recover", recoverCost },
        },
        .onUserData = sendKnownRaids,
        .onQuestStart = startRide,
        .onQuestEnd = endRide,
    };
}

}
