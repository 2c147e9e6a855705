#pragma once

#include "game/master/row/PackedRow.h"
#include "game/master/schema/raids_rows.h"

namespace korvan {

// Units that it takes to call a boss.
class RaidTriggerUnitMaster : public PackedRow<RaidTriggerUnitMaster, rows::RaidTriggerUnit> {
public:
    using PackedRow::PackedRow;

    std::string getUnitMasterId() const { return row.unit_master_id(); }
    int getCount() const { return row.count(); }
};

}
