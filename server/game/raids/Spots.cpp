/*
 * Ties a player's spots to raids, and turns those raids into the rows that the client shows. The
 * player's notes hold the links: renewSpots writes the id of a raid for a spot, and updateEvents
 * follows these ids, so a new spot shows its raid once renewSpots has run. sendRaids rebuilds the
 * lists of battles, rescues and spots from the stored raids and then sends the sections.
 * Raid::find, used for the lookups here, lets the helpers strike first, so the HP shown is up to
 * date.
 */
#include "server/game/raids/Spots.h"

#include "game/userdata/raids/resets.h"
#include "server/game/Schedules.h"
#include "server/game/goods/Goods.h"
#include "server/game/raids/Attributes.h"
#include "server/game/raids/Helpers.h"
#include "server/game/state/Friendships.h"

#include <algorithm>

namespace server {

namespace {

// Sections that the update functions here don't touch, such as raid_shop_item, are sent as they
// stand.
constexpr const char* SECTIONS[] = { "raid_event", "raid_battle", "raid_rescue", "raid_cost", "raid_point",
    "raid_finished", "raid_item", "raid_shop_item", "raid_incubator", "raid_story_book", "raid_battle_count",
    "raid_incubator_earn_count" };

bool isOpen(const Call& call, const std::string& scheduleId)
{
    return findWindow(call.tables, { scheduleId }, call.now).has_value();
}

template <class IsMeant>
std::vector<SpotPlace> listSpots(Call& call, IsMeant isMeant)
{
    std::vector<SpotPlace> places;
    for (const Row& event : call.tables.all("raid_event_master")) {
        for (const std::string& id : event.texts("spot_master_id_list")) {
            const Row spot = call.tables.find("raid_spot_master", id);
            if (spot && isMeant(event, spot))
                places.push_back({ event, spot });
        }
    }
    return places;
}

bool isSpotOpen(const Call& call, const Row& event, const Row& spot)
{
    const std::string own = spot.text("schedule_master_id");
    // A spot without a schedule of its own follows its raid; one that has its own needs both to be
    // open.
    return isRaidOpen(call, event) && (own.empty() || isOpen(call, own));
}

// A raid that has closed keeps the cards that the player has seen.
std::vector<SpotPlace> listSpotsOfPlayer(Call& call)
{
    const Row met = getRaidNotes(call.player).open("spots");
    return listSpots(call, [&](const Row& event, const Row& spot) {
        // The second half holds for closed raids alone: a spot whose own schedule ends while its
        // raid goes on disappears, even if the player has seen it.
        return isSpotOpen(call, event, spot) || (!isRaidOpen(call, event) && met.has(spot.text("id")));
    });
}

void describeTimes(const Row& row, const Raid& raid)
{
    const bool hasBegun = raid.hasBegun();
    // Until the first ride there is no end to tell, and the times are sent as 0.
    row.setTime("battle_expired_at", hasBegun ? raid.getEnd() : 0);
    row.setTime("appearance_expired_at", hasBegun ? raid.getEnd() : 0);
    row.setTime("reward_expired_at", hasBegun ? raid.getRewardEnd() : 0);
}

Row describeSpot(const Call& call, const Raid& raid)
{
    // Here "is_defeated" says that the player has collected a victory at this spot before, maybe
    // in an earlier raid. In describeBattle it tells of the raid at hand.
    const Row row = json::object({
        { "raid_id", raid.getId() },
        { "raid_spot_master_id", raid.spot.text("id") },
        { "is_started", raid.hasBegun() },
        { "is_defeated", getRaidNotes(call.player).lists("defeated", raid.spot.text("id")) },
        { "attributes", describeAttributes(raid, raid.findMember(call.player.id)) },
    });
    describeTimes(row, raid);
    return row;
}

// As the battle list shows it to the call's player.
Row describeBattle(const Call& call, const Raid& raid)
{
    // This is false for a raid of the rescue list, as the player hasn't joined it yet.
    const Row member = raid.findMember(call.player.id);
    const Row row = json::object({
        { "raid_id", raid.getId() },
        { "host_user_id", raid.getHost() },
        { "host_user_name", call.findPlayer(raid.getHost()).info().text("name") },
        { "is_friend", areFriends(call.player, raid.getHost()) },
        { "raid_event_master_id", raid.event.text("id") },
        { "raid_spot_master_id", raid.spot.text("id") },
        { "attributes", describeAttributes(raid, member) },
        { "hp", raid.getHp() },
        { "joined_members_count", static_cast<int>(raid.getMembers().size()) },
        { "resume_count", member.integer("rides") },
        { "is_defeated", raid.isBeaten() },
        { "score", member.integer("score") },
        { "is_earned", member.has("reward") },
    });
    describeTimes(row, raid);
    return row;
}

void updateEvents(Call& call)
{
    const Row spots = getRaidNotes(call.player).open("spots");
    std::map<std::string, korvan::JsonPtr> lists;
    for (const SpotPlace& place : listSpotsOfPlayer(call)) {
        // The list is made before the raid is looked up, so an event whose spots have no raid yet
        // gets an empty list instead of keeping its old one. For later spots of the event,
        // try_emplace returns the list already begun.
        auto& list = lists.try_emplace(place.event.text("id"), json::array()).first->second;
        if (const Raid raid = Raid::find(call, spots.text(place.spot.text("id"))))
            json::append(list, describeSpot(call, raid).get());
    }
    for (const auto& [eventId, list] : lists)
        call.player.open("raid_event", "raid_event_master_id", eventId).set("spot_list", list);
}

// A raid leaves the list when its reward is collected or lost.
void updateBattles(Call& call)
{
    auto ids = json::array();
    auto battles = json::array();
    int finished = 0;
    for (const std::string& id : getRaidNotes(call.player).texts("joined")) {
        const Raid raid = Raid::find(call, id);
        // A raid that is skipped here is missing from `ids` as well, and so leaves the player's
        // notes too.
        if (!raid || call.now >= raid.getRewardEnd() || raid.findMember(call.player.id).has("reward"))
            continue;
        json::append(ids, id);
        json::append(battles, describeBattle(call, raid).get());
        // What is over and still in the list waits for its reward to be collected.
        finished += raid.isOver(call.now);
    }
    getRaidNotes(call.player).set("joined", ids);
    call.player.row("raid_battle").set("battle_list", battles);
    call.player.row("raid_finished").set("raid_finished", finished);
}

void updateRescues(Call& call)
{
    auto rescues = json::array();
    for (const Raid& raid : findCalls(call))
        json::append(rescues, describeBattle(call, raid).get());
    call.player.row("raid_rescue").set("rescue_list", rescues);
}

// The client reads a missing row as no player.
void updateCounts(Call& call)
{
    countHeld(call, Good::RaidCost);
    const Row points = openRaidPoints(call);
    // This writes the field for a player who has none yet; a total that is there stays the same.
    points.set("total", points.integer("total"));
}

}

Row getRaidNotes(const Player& player)
{
    return player.notes.open("raids");
}

Row openRaidPoints(Call& call)
{
    const Row points = call.player.row("raid_point");
    const Row notes = getRaidNotes(call.player);
    const std::time_t week = korvan::findReset(call.now, korvan::ResetCycle::WEEKLY);
    // In a new week the sum starts again, so 9,000 points of last week no longer count. Code that
    // needs "weekly" has to get the row through here, or it may read the old sum.
    if (notes.time("week") != week)
        points.set("weekly", 0);
    notes.setTime("week", week);
    return points;
}

bool isRaidOpen(const Call& call, const Row& event)
{
    return isOpen(call, event.text("schedule_id"));
}

std::vector<SpotPlace> listOpenSpots(Call& call)
{
    return listSpots(call, [&](const Row& event, const Row& spot) { return isSpotOpen(call, event, spot); });
}

void renewSpots(Call& call)
{
    const Row raids = getRaidNotes(call.player).open("spots");
    for (const SpotPlace& place : listSpotsOfPlayer(call)) {
        const std::string spotId = place.spot.text("id");
        const Raid current = Raid::find(call, raids.text(spotId));
        // A boss that nobody has ridden against is not over, however old, and stays. A raid that
        // is replaced only loses its link to the spot: it remains in the store and under "joined",
        // so its reward can still be collected.
        if (!current || current.isOver(call.now))
            raids.set(spotId, Raid::create(call, call.player.id, place.event, place.spot).getId());
    }
}

void sendRaids(Call& call)
{
    updateBattles(call);
    updateRescues(call);
    updateEvents(call);
    updateCounts(call);
    for (const char* section : SECTIONS)
        call.send(section);
}

}
