#pragma once

#include "game/master/row/JsonRow.h"

namespace korvan {

// A story that the home screen plays during a campaign. An unknown id gives null.
class HomeCampaignNovelMaster
    : public JsonRow<HomeCampaignNovelMaster, MasterTypes::TYPE_HOME_CAMPAIGN_NOVEL, UnknownId::NONE> {
public:
    using JsonRow::JsonRow;

    std::string getID() const { return text("id"); }
    std::string getNovelId() const { return text("novel_id"); }
    bool getIsLongTerm() const { return flag("is_long_term"); }
    std::vector<std::string> getScheduleIds() const { return texts("schedule_ids"); }
    std::vector<std::string> getVisibleQuestMasterIdList() const { return texts("visible_quest_master_id_list"); }
    int getPriority() const { return integer("priority"); }
};

}
