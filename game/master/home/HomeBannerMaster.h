#pragma once

#include "game/master/row/JsonRow.h"

namespace korvan {

// A banner of the home screen, which leads to a gacha or a news page.
class HomeBannerMaster : public JsonRow<HomeBannerMaster, MasterTypes::TYPE_HOME_BANNER> {
public:
    enum class LinkType { NONE, GACHA };

    using JsonRow::JsonRow;

    std::string getID() const { return text("id"); }
    std::string getMessage() const { return text("message"); }
    std::string getImagePath() const { return text("image_path"); }
    std::string getGachaId() const { return text("gacha_id"); }
    std::vector<std::string> getScheduleIds() const { return texts("schedule_ids"); }
    std::string getNewsId() const { return text("news_id"); }
    std::vector<std::string> getVisibleQuestMasterIdList() const { return texts("visible_quest_master_id_list"); }
    std::vector<std::string> getInvisibleQuestMasterIdList() const { return texts("invisible_quest_master_id_list"); }
    std::vector<std::string> getVisibleGachaMasterIdList() const { return texts("visible_gacha_master_id_list"); }
    int getPriority() const { return integer("priority"); }
    LinkType getLink() const { return text("link") == "gacha" ? LinkType::GACHA : LinkType::NONE; }

    // Whether `first` is shown before `second`: by falling priority, then by falling id as text, null last.
    static bool compare(const HomeBannerMaster& first, const HomeBannerMaster& second);
    static bool compare(
        const std::shared_ptr<HomeBannerMaster>& first, const std::shared_ptr<HomeBannerMaster>& second);
};

}
