#pragma once

#include "game/master/row/JsonRow.h"

namespace korvan {

// A bonus on the quests of some sections, for a time.
class QuestCampaign : public JsonRow<QuestCampaign, MasterTypes::TYPE_QUEST_CAMPAIGN> {
public:
    using JsonRow::JsonRow;

    std::string getID() const { return text("id"); }
    std::string getDescription() const { return text("description"); }
    std::vector<std::string> getScheduleIds() const { return texts("schedule_ids"); }
    std::vector<std::string> getSectionMasterIds() const { return texts("section_master_ids", ONLY_TEXTS); }
    std::string getInvasionTextImagePath() const { return text("invasion_text_image_path"); }
};

}
