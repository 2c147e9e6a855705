/*
 * Holds a unit's id with the level, skill level and number in which it is given, for both
 * `RaidShopItemMaster` and `RaidIncubatorMaster`.
 */
#pragma once

#include "game/master/row/PackedRow.h"
#include "game/master/schema/raids_rows.h"

namespace korvan {

// Units that the raid shop or an incubator gives.
class RaidRewardUnitMaster : public PackedRow<RaidRewardUnitMaster, rows::RaidRewardUnit> {
public:
    using PackedRow::PackedRow;

    std::string getUnitMasterId() const { return row.unit_master_id(); }
    int getLevel() const { return row.level(); }
    int getSkillLevel() const { return row.skill_level(); }
    int getCount() const { return row.count(); }
};

}
