/*
 * Works out what a scratch field gives and how many of it. getType tests the row's contents in a
 * fixed order, and getItemCount follows its answer. The last unit and the first ticket stand for
 * their lists, and an empty list gives blank fields.
 */
#include "game/master/gacha/ScratchItemMaster.h"

#include <algorithm>
#include <jansson.h>

namespace korvan {

ScratchItemMaster::Type ScratchItemMaster::getType() const
{
    // A number of 0 or less is passed over: with sc1 at 0 and hc at 5, the type is HC.
    if (integer("sc1") > 0)
        return SC1;
    if (integer("sc2") > 0)
        return SC2;
    if (integer("hc") > 0)
        return HC;
    if (!getUnitMasterId().empty())
        return UNIT;
    return getGachaTicketMasterId().empty() ? NOTHING : GACHA_TICKET;
}

int ScratchItemMaster::getItemCount() const
{
    switch (getType()) {
    case SC1: return integer("sc1");
    case SC2: return integer("sc2");
    case HC: return integer("hc");
    case UNIT:
    case GACHA_TICKET:
        // A row with both counts its tickets, although it shows the unit.
        return firstTicket().getSource() ? firstTicket().integer("count") : static_cast<int>(entries("units").size());
    case NOTHING: break;
    }
    return 0;
}

// A null ends the list.
std::vector<JsonFields> ScratchItemMaster::entries(std::string_view key) const
{
    std::vector<JsonFields> list = objects(key);
    const auto isNull = [](const JsonFields& entry) { return json_is_null(entry.getSource().get()); };
    // Cuts everything from the first null on: of a, null, b only a stays.
    list.erase(std::ranges::find_if(list, isNull), list.end());
    return list;
}

JsonFields ScratchItemMaster::firstTicket() const
{
    const std::vector<JsonFields> tickets = entries("gacha_tickets");
    return tickets.empty() ? JsonFields() : tickets.front();
}

JsonFields ScratchItemMaster::lastUnit() const
{
    const std::vector<JsonFields> units = entries("units");
    return units.empty() ? JsonFields() : units.back();
}

}
