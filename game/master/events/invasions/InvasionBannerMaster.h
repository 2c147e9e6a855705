/*
 * Reads an invasion's banner from a JSON row, with its image and the quests it lists handed out as
 * plain ids.
 */
#pragma once

#include "game/master/row/JsonRow.h"

namespace korvan {

// The banner that announces an invasion on the home.
class InvasionBannerMaster : public JsonRow<InvasionBannerMaster, MasterTypes::TYPE_INVASION_BANNER, UnknownId::NONE> {
public:
    using JsonRow::JsonRow;

    std::string getID() const { return text("id"); }
    // The key ends in a 2, unlike the getter's name.
    std::string getBannerPath() const { return text("image_path2"); }
    std::vector<std::string> getVisibleQuestMasterIdList() const { return texts("visible_quest_master_id_list"); }
};

}
