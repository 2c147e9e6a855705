#pragma once

#include "game/master/gacha/GachaTicketMaster.h"
#include "game/userdata/rows/UserRow.h"

namespace korvan {

// The player's tickets of one kind.
class GachaTicket : public UserRow<GachaTicket, UserData::TYPE_GACHA_TICKET> {
public:
    using UserRow::UserRow;

    std::string getGachaTicketMasterId() const { return text("gacha_ticket_master_id"); }
    int getCount() const { return integer("count"); }
    auto getGachaTicketMaster() const { return GachaTicketMaster::get(getGachaTicketMasterId()); }

    // How many of that kind the player holds.
    static int getCount(const std::string& ticketMasterId)
    {
        const auto ticket = get(ticketMasterId);
        return ticket ? ticket->getCount() : 0;
    }
};

}
