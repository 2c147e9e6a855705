/*
 * Wraps one row of the raid story table and lists the stories of a group.
 */
#pragma once

#include "game/master/row/PackedRow.h"
#include "game/master/schema/raids_rows.h"

namespace korvan {

// One novel of the raids' story.
class RaidStoryMaster : public PackedRow<RaidStoryMaster, rows::RaidStory> {
public:
    using PackedRow::PackedRow;

    std::string getId() const { return row.id(); }
    // Stories with the same number here form one list in `getStoryMasterIdList`.
    int getStoryGroup() const { return row.story_group(); }
    // The place within the group; stories with equal numbers keep their table order.
    int getStory() const { return row.story(); }
    std::string getTitle() const { return row.title(); }
    std::string getNovelMasterId() const { return row.novel_master_id(); }
    std::vector<std::string> getCommonRewardMasterIdList() const { return row.common_reward_master_id_list(); }

    // In the order in which they are read.
    static std::vector<std::string> getStoryMasterIdList(int storyGroup);
};

}
