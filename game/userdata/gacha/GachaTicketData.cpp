/*
 * Makes the ticket list afresh from the stored rows at each call, so a list obtained earlier
 * doesn't follow later changes to the rows.
 */
#include "game/userdata/gacha/GachaTicketData.h"

#include "game/userdata/UserData.h"
#include "game/userdata/rows/RowFields.h"

namespace korvan {

UserData::List<GachaTicketData> UserData::getCurrentGachaTicketList() const
{
    List<GachaTicketData> tickets;
    for (const JsonPtr& row : findRows(TYPE_GACHA_TICKET)) {
        const RowFields fields(row);
        tickets.push_back(GachaTicketData::create(fields.text("gacha_ticket_master_id"), fields.integer("count")));
    }
    return tickets;
}

}
