#pragma once

#include "game/master/row/PackedRow.h"
#include "game/master/schema/quests_rows.h"

namespace korvan {

class ScenarioMaster;

// A campaign that changes the rules of some scenarios, or of all when it names none.
class ScenarioCampaignMaster : public PackedRow<ScenarioCampaignMaster, rows::ScenarioCampaign> {
public:
    static constexpr char ENABLE_LEADER_SKILL[] = "enable_leader_skill";

    using PackedRow::PackedRow;

    std::string getID() const { return row.id(); }
    std::vector<std::string> getScenarioIds() const { return row.scenario_ids(); }
    std::vector<std::string> getScheduleIds() const { return row.schedule_ids(); }
    std::string getContentsType() const { return row.contents_type(); }
    std::string getDescription() const { return row.description(); }

    // The campaigns running now for a scenario, each as often as it names it.
    static std::vector<std::shared_ptr<ScenarioCampaignMaster>> getEnableCampaigns(
        const std::shared_ptr<ScenarioMaster>& scenario);
};

}
