#pragma once

#include "game/master/campaigns/CollaborationTargetSchemeMaster.h"
#include "game/master/campaigns/SerialCampaignConditionMaster.h"
#include "game/master/row/JsonRow.h"
#include "game/master/row/Relations.h"

namespace korvan {

// A campaign whose code the player either types in for a reward, or is handed for use in another app.
class SerialCampaignMaster : public JsonRow<SerialCampaignMaster, MasterTypes::TYPE_SERIAL_CAMPAIGN> {
public:
    static constexpr char TYPE_INPUT[] = "input"; // every other type hands a code out

    using JsonRow::JsonRow;

    std::string getID() const { return text("id"); }
    std::string getTitle() const { return text("title"); }
    std::string getDescription() const { return text("description"); }
    std::vector<std::string> getScheduleIds() const { return texts("schedule_ids", UP_TO_NULL); }
    std::string getMailMasterId() const { return text("mail_master_id"); }
    std::string getLimitCountPerUser() const { return std::to_string(integer("limit_count_per_user")); }
    std::string getType() const { return text("type"); }
    bool getIsVisible() const { return flag("visible"); }
    auto getConditionMasters() const
    {
        return getEach<SerialCampaignConditionMaster>(texts("condition_ids", UP_TO_NULL));
    }

    // Where the code is used; null when the row names nothing.
    auto getCollaborationTargetSchemaMaster() const
    {
        return getNamed<CollaborationTargetSchemeMaster>(text("collaboration_target_schema_master_id"));
    }
};

}
