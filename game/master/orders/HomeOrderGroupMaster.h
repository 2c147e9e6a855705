/*
 * Describes a group of home orders: the ids of its orders and schedules, what is shown and given
 * on completion, and its links to other groups. Everything but the category is handed out as the
 * row has it, and the orders, rewards and neighbours are ids that the caller must look up.
 */
#pragma once

#include "game/master/row/PackedRow.h"
#include "game/master/schema/home_rows.h"

namespace korvan {

// The order matters: the row stores these as numbers from 0, and getCategory accepts the range
// from NORMAL to LIMITED. A category added after LIMITED needs that upper bound moved too.
enum class HomeOrderGroupCategory { UNKNOWN = -1, NORMAL, DAILY, LIMITED };

// Home orders that give a further reward once all are done, and may lead on to a next group.
class HomeOrderGroupMaster : public PackedRow<HomeOrderGroupMaster, rows::HomeOrderGroup> {
public:
    using PackedRow::PackedRow;

    std::string getId() const { return row.id(); }
    std::string getTitle() const { return row.title(); }
    std::vector<std::string> getScheduleMasterIds() const { return row.schedule_master_ids(); }
    std::vector<std::string> getHomeOrderMasterIds() const { return row.home_order_master_ids(); }
    std::string getCompleteTitle() const { return row.complete_title(); }
    std::string getCompleteDescription() const { return row.complete_description(); }
    std::string getCompleteCommonRewardMasterId() const { return row.complete_common_reward_master_id(); }
    std::string getBgImagePath() const { return row.bg_image_path(); }
    std::string getPreviousHomeOrderGroupMasterId() const { return row.previous_home_order_group_master_id(); }
    std::string getNextHomeOrderGroupMasterId() const { return row.next_home_order_group_master_id(); }
    std::string getCompleteCharaImagePath() const { return row.complete_chara_image_path(); }
    std::string getCompleteCharaMessage() const { return row.complete_chara_message(); }
    std::string getUnitMasterId() const { return row.unit_master_id(); }
    HomeOrderGroupCategory getCategory() const;
};

}
