/*
 * Reads a banner's image, its schedules and its quests from its row.
 */
#pragma once

#include "game/master/row/JsonRow.h"

namespace korvan {

// A banner shown with side quests.
class SideQuestBannerMaster : public JsonRow<SideQuestBannerMaster, MasterTypes::TYPE_SIDE_QUEST_BANNER> {
public:
    using JsonRow::JsonRow;

    std::string getId() const { return text("id"); }
    std::string getImagePath() const { return text("image_path"); }
    std::vector<std::string> getScheduleIds() const { return texts("schedule_ids"); }
    // Only ids come back; matching them against quests is left to the caller.
    std::vector<std::string> getVisibleQuestMasterIdList() const { return texts("visible_quest_master_id_list"); }
};

}
