/*
 * Gives typed access to one row of a JSON table: each getter looks its column up by key on every
 * call, and the class adds no fields.
 */
#pragma once

#include "game/master/row/JsonRow.h"

namespace korvan {

// A line of text shown with side quests.
class SideQuestBannerMessageMaster
    : public JsonRow<SideQuestBannerMessageMaster, MasterTypes::TYPE_SIDE_QUEST_BANNER_MESSAGE> {
public:
    using JsonRow::JsonRow;

    std::string getId() const { return text("id"); }
    std::string getMessage() const { return text("message"); }
    std::vector<std::string> getScheduleIds() const { return texts("schedule_ids"); }
    std::vector<std::string> getVisibleQuestMasterIdList() const { return texts("visible_quest_master_id_list"); }
};

}
