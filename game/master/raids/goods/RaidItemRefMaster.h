/*
 * Pairs a raid item's id with a number of them; `RaidShopItemMaster::getRaidItem` hands it out for
 * an offer.
 */
#pragma once

#include "game/master/row/PackedRow.h"
#include "game/master/schema/raids_rows.h"

namespace korvan {

// Raid items that the raid shop gives.
class RaidItemRefMaster : public PackedRow<RaidItemRefMaster, rows::RaidItemRef> {
public:
    using PackedRow::PackedRow;

    std::string getRaidItemMasterId() const { return row.raid_item_master_id(); }
    int getCount() const { return row.count(); }
};

}
