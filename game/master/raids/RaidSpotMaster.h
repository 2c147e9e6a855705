#pragma once

#include "game/master/row/PackedRow.h"
#include "game/master/schema/raids_rows.h"

namespace korvan {

// A place in a raid, shown as a tarot card, where one boss is met.
class RaidSpotMaster : public PackedRow<RaidSpotMaster, rows::RaidSpot> {
public:
    using PackedRow::PackedRow;

    std::string getId() const { return row.id(); }
    std::string getSpotName() const { return row.spot_name(); }
    std::string getRaidEnemyId() const { return row.raid_enemy_id(); }
    std::vector<std::string> getAttributeGroupMasterIdList() const { return row.attribute_group_master_id_list(); }
    std::string getTarotCardQavPath() const { return row.tarot_card_qav_path(); }
    std::string getNovelId() const { return row.novel_id(); }
    std::string get_ScheduleMasterId() const { return row.schedule_master_id(); }
};

}
