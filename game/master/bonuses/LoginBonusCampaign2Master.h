#pragma once

#include "game/master/bonuses/LoginBonusReward2Master.h"
#include "game/master/row/JsonRow.h"

namespace korvan {

// A login bonus that hands out the rewards of one cycle. An unknown id gives null.
class LoginBonusCampaign2Master
    : public JsonRow<LoginBonusCampaign2Master, MasterTypes::TYPE_LOGIN_BONUS_CAMPAIGN_2, UnknownId::NONE> {
public:
    using JsonRow::JsonRow;

    std::string getID() const { return text("id"); }
    std::string getText() const { return text("text"); }
    std::vector<std::string> getScheduleIds() const { return texts("schedule_ids"); }
    std::string getCycleID() const { return text("cycle_id"); }
    std::string getTitleImagePath() const { return text("title_image_path"); }

    // One entry for each of `count` days; null for the days before day 0.
    std::vector<std::shared_ptr<LoginBonusReward2Master>> getRewardList(int startDay, int count) const;
};

}
