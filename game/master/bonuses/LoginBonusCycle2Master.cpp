/*
 * Wraps a day count round the cycle's reward ids.
 */
#include "game/master/bonuses/LoginBonusCycle2Master.h"

namespace korvan {

std::shared_ptr<LoginBonusReward2Master> LoginBonusCycle2Master::getRewardByDayCount(int dayCount) const
{
    const std::vector<std::string> ids = getRewardIds();
    if (ids.empty())
        return nullptr;
    // With 7 ids, day 9 takes index 2; the cast keeps the index from going negative.
    return LoginBonusReward2Master::get(ids[static_cast<uint32_t>(dayCount) % ids.size()]);
}

}
