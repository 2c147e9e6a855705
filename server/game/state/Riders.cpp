/*
 * Makes a new player into a sample rider and describes players, sample or not, for the lists of
 * others. `dressAsRider` leaves the rider's row in the notes, by which `getLastVisit` later tells
 * a sample rider from a player who has really been here. Units in the deck and those lent are
 * given like other goods and then entered in their slots by id.
 */
#include "server/game/state/Riders.h"

#include "server/game/goods/Goods.h"
#include "server/game/goods/Units.h"
#include "server/game/state/Friendships.h"

#include <fmt/format.h>

namespace server {

namespace {

// "" leaves the slot empty.
std::string giveUnit(Call& call, const std::string& masterId, int level)
{
    if (masterId.empty())
        return "";
    // A level above what the unit can reach is cut down: 80 becomes 60 for a unit whose
    // "max_level" is 60.
    const int cap = call.tables.find("unit", masterId).integer("max_level");
    const Given given = give(call, { Good::Unit, 1, masterId, std::min(level, cap) });
    return given.rows.empty() ? "" : given.rows.front().text(unit::ID);
}

// A sample rider is never away for long, or friends would stop being offered as supporters.
std::time_t getLastVisit(const Call& call, const Player& lender)
{
    const Row rider = lender.notes.object("rider");
    // Counted back from the present call, so a rider with 30 "minutes_away" was here 1800 seconds
    // ago whenever one looks.
    return rider ? call.now - rider.integer("minutes_away") * 60 : lender.notes.time("last_visit");
}

}

void dressAsRider(Call& call, const Row& rider)
{
    // A copy, since the row belongs to the list that all calls share, and changes to the notes
    // would otherwise reach it.
    call.player.notes.set("rider", json::deepCopy(rider));
    call.player.info().set("name", rider.text("name"));
    call.player.info().set("level", rider.integer("level"));

    const int level = rider.integer("unit_level");
    const auto members = rider.texts("deck");
    // Members beyond the last slot are ignored, and slots beyond the last member keep what the
    // starter has put there.
    for (size_t slot = 0; slot < std::min(members.size(), std::size(MEMBER_SLOTS)); ++slot)
        getCurrentDeck(call.player).set(MEMBER_SLOTS[slot], giveUnit(call, members[slot], level));

    const auto lent = rider.texts("lends");
    const Row slots = call.player.row("rental_unit");
    for (size_t slot = 0; slot < std::min(lent.size(), std::size(LENDING_SLOTS)); ++slot)
        slots.set(fmt::format("{}_id", LENDING_SLOTS[slot]), giveUnit(call, lent[slot], level));

    if (rider.flag("davozi"))
        call.player.row("davozi").set("is_connected_davozi", true);
    for (const std::string& id : rider.texts("friends"))
        befriend(call.player, call.findPlayer(id), call.now);
}

Row describeLender(const Call& call, const Player& lender)
{
    // The units are copied, so that whoever adds to this description can't change the lender.
    // "davozi" is looked up in the list first, because `row` would make the missing row in the
    // lender's record.
    const Row row = json::object({
        { "id", lender.id },
        { "name", lender.info().text("name") },
        { "level", lender.info().integer("level") },
        { "last_accessed_at", std::to_string(getLastVisit(call, lender)) },
        { "davozi", json::deepCopy(lender.sections.list("davozi").empty() ? Row() : lender.row("davozi")) },
        { "leader_unit", json::deepCopy(findUnit(lender, getCurrentDeck(lender).text("leader"))) },
    });
    const Row lent = row.open("rental_unit");
    for (const char* slot : LENDING_SLOTS) {
        // A slot without a unit is left out, though "rental_unit" itself is there even when
        // nothing is lent.
        if (const Row unit = findUnit(lender, lender.row("rental_unit").text(fmt::format("{}_id", slot))))
            lent.set(slot, json::deepCopy(unit));
    }
    return row;
}

void renewName(const Call& call, const Row& entry)
{
    const std::string id = entry.text("user_id");
    // Asks the rows of the file, which doesn't bring the rider into the store as a search for the
    // player would.
    if (call.world.players.getRiders().contains(id))
        return; // a sample rider's never does
    if (const Player rider = call.findPlayer(id))
        entry.set("name", rider.info().text("name"));
}

}
