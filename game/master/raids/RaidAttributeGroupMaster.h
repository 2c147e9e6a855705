#pragma once

#include "game/master/row/PackedRow.h"
#include "game/master/schema/raids_rows.h"

namespace korvan {

// Attributes that a battle at a spot draws together.
class RaidAttributeGroupMaster : public PackedRow<RaidAttributeGroupMaster, rows::RaidAttributeGroup> {
public:
    using PackedRow::PackedRow;

    int getLotteryRate() const { return row.lottery_rate(); }
    std::vector<std::string> getRaidAttributeMasterIdList() const { return row.raid_attribute_master_id_list(); }
};

}
