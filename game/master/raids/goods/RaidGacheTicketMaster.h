/*
 * Pairs a gacha ticket's id with a number of them; `RaidShopItemMaster::getGachaTicket` hands it
 * out as part of an offer.
 */
#pragma once

#include "game/master/row/PackedRow.h"
#include "game/master/schema/raids_rows.h"

namespace korvan {

// Gacha tickets that the raid shop gives.
class RaidGacheTicketMaster : public PackedRow<RaidGacheTicketMaster, rows::RaidGachaTicket> {
public:
    using PackedRow::PackedRow;

    std::string getGachaTicketMasterId() const { return row.gacha_ticket_master_id(); }
    int getCount() const { return row.count(); }
};

}
