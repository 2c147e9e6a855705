/*
 * Lays the rewards of a cycle out over a run of days.
 */
#include "game/master/bonuses/LoginBonusCampaign2Master.h"

#include "game/master/bonuses/LoginBonusCycle2Master.h"

namespace korvan {

std::vector<std::shared_ptr<LoginBonusReward2Master>> LoginBonusCampaign2Master::getRewardList(
    int startDay, int count) const
{
    const auto cycle = LoginBonusCycle2Master::get(getCycleID());
    std::vector<std::shared_ptr<LoginBonusReward2Master>> rewards;
    // With startDay -2 and count 4 come two nulls, then days 0 and 1. The 64-bit day cannot
    // overflow near the largest int.
    for (int64_t day = startDay; std::ssize(rewards) < count; ++day)
        rewards.push_back(day < 0 ? nullptr : cycle->getRewardByDayCount(static_cast<int>(day)));
    return rewards;
}

}
