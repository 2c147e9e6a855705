#pragma once

#include "game/master/raids/goods/RaidRequiredUnitMaster.h"
#include "game/master/raids/goods/RaidRewardUnitMaster.h"
#include "game/master/row/PackedRow.h"
#include "game/master/schema/raids_rows.h"

namespace korvan {

// Hatches a unit: each step is paid for and adds points, and at their maximum one lap is done.
class RaidIncubatorMaster : public PackedRow<RaidIncubatorMaster, rows::RaidIncubator> {
public:
    using PackedRow::PackedRow;

    std::string getId() const { return row.id(); }
    std::string getTitle() const { return row.title(); }
    int getRequiredRaidPoint() const { return row.required_raid_point(); }
    auto getRequiredUnitList() const { return children<RaidRequiredUnitMaster>(row.required_unit_list()); }
    int getIncreaseIncubatorPoint() const { return row.increase_incubator_point(); }
    int getMaxIncubatorPoint() const { return row.max_incubator_point(); }
    auto getRewardUnit() const { return childOrBlank<RaidRewardUnitMaster>(row.reward_unit()); } // never null
};

}
