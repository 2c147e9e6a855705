#pragma once

#include "game/master/bonuses/LoginBonusReward2Master.h"
#include "game/master/row/JsonRow.h"

namespace korvan {

// The rewards of a login bonus in the order of their days, over and over.
class LoginBonusCycle2Master : public JsonRow<LoginBonusCycle2Master, MasterTypes::TYPE_LOGIN_BONUS_CYCLE_2> {
public:
    using JsonRow::JsonRow;

    std::string getID() const { return text("id"); }
    std::vector<std::string> getRewardIds() const { return texts("reward_ids"); }

    // Days count from 0. Null for a cycle without rewards.
    std::shared_ptr<LoginBonusReward2Master> getRewardByDayCount(int dayCount) const;
};

}
