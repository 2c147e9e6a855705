#pragma once

#include "game/master/raids/goods/RaidRequiredUnitMaster.h"
#include "game/master/row/PackedRow.h"
#include "game/master/schema/raids_rows.h"

namespace korvan {

// What a step of an incubator costs, up to and including one lap.
class RaidIncubatorMaterialMaster : public PackedRow<RaidIncubatorMaterialMaster, rows::RaidIncubatorMaterial> {
public:
    static constexpr int ANY_LAP = -1;

    using PackedRow::PackedRow;

    std::string getId() const { return row.id(); }
    std::string getRaidIncubatorMasterId() const { return row.raid_incubator_master_id(); }
    int getLapNumber() const { return row.lap_number(); }
    int getRequiredRaidPoint() const { return row.required_raid_point(); }
    auto getRequiredUnitList() const { return children<RaidRequiredUnitMaster>(row.required_unit_list()); }
    std::string getCampaignImagePath() const { return row.campaign_image_path(); }

    static std::vector<std::shared_ptr<RaidIncubatorMaterialMaster>> getAllByIncubatorId(const std::string& id);

    // The first row in table order that covers the lap, or null.
    static std::shared_ptr<RaidIncubatorMaterialMaster> getByIncubatorIdAndLap(const std::string& id, int lap);
};

}
