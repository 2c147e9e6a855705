#pragma once

#include "game/master/row/JsonRow.h"

#include <functional>

namespace korvan {

// What the balloon over the gacha button says: the draws that are left, or else the time.
struct GachaHomePop {
    bool isRestCount = false;
    std::string balloonText;
};

// A campaign message of the home screen, perhaps with a gacha button and its balloon.
class HomeCampaignMessageMaster : public JsonRow<HomeCampaignMessageMaster, MasterTypes::TYPE_HOME_CAMPAIGN_MESSAGE> {
public:
    enum class Type { UNKNOWN = -1, UNIT, GACHA, SPECIAL_QUEST, STORY };
    enum class BalloonStringType { NONE, COUNT, PERIOD };
    enum class BalloonAnimationType { NONE, UPDOWN, BLINK, PUYOPUYO };

    using JsonRow::JsonRow;

    std::string getID() const { return text("id"); }
    std::string getMessage() const { return text("message"); }
    std::vector<std::string> getScheduleIds() const { return texts("schedule_ids"); }
    std::vector<std::string> getVisibleQuestMasterIdList() const { return texts("visible_quest_master_id_list"); }
    std::vector<std::string> getVisibleGachaMasterIdList() const { return texts("visible_gacha_master_id_list"); }
    std::string getGachaButtonImagePath() const { return text("gacha_banner_image_path2"); }
    std::string getTextImagePath() const { return text("text_image_path"); }
    Type getType() const;
    BalloonStringType getBalloonStringType() const;
    BalloonAnimationType getBalloonAnimationType() const;

    // Whether every gacha that it depends on can be shown.
    bool shouldShowByGacha() const;
    bool shouldShowByGacha(long now) const;

    // Speaks of the last of those gachas.
    GachaHomePop getGachaHomePop() const { return getGachaHomePopSource()(); }
    // The same, for who asks every second: the tables are read now, and not again.
    std::function<GachaHomePop()> getGachaHomePopSource() const;
};

}
