#pragma once

#include "game/master/row/PackedRow.h"
#include "game/master/schema/quests_rows.h"

namespace korvan {

// A story quest that the choice of worlds recommends while its schedules are open.
class QuestStoryRecommendOrderMaster
    : public PackedRow<QuestStoryRecommendOrderMaster, rows::QuestStoryRecommendOrder> {
public:
    using PackedRow::PackedRow;

    std::string getId() const { return row.id(); }
    std::string getQuestMasterId() const { return row.quest_master_id(); }
    std::string getScenarioMasterId() const { return row.scenario_master_id(); }
    std::string getWorldSelectImagePath() const { return row.world_select_image_path(); }
    std::vector<std::string> getScheduleIds() const { return row.schedule_ids(); }

    // Both leave out the rows whose schedules are closed. The order is that of the ids as numbers.
    static std::shared_ptr<QuestStoryRecommendOrderMaster> get(const std::string& id);
    static std::vector<std::shared_ptr<QuestStoryRecommendOrderMaster>> getAllOrderByAsc();
};

}
