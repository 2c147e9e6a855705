#pragma once

#include "game/master/row/PackedRow.h"
#include "game/master/schema/raids_rows.h"

namespace korvan {

// Units that an exchange or a step of the incubator takes.
class RaidRequiredUnitMaster : public PackedRow<RaidRequiredUnitMaster, rows::RaidRequiredUnit> {
public:
    using PackedRow::PackedRow;

    std::string getUnitMasterId() const { return row.unit_master_id(); }
    int getCount() const { return row.count(); }
};

}
