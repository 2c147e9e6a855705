/*
 * Sorts the borders of a set of rewards into a list and keeps maps from border to reward, which
 * serve the lookups by exact border and by the next one above.
 */
#include "game/master/events/rankings/RewardLadder.h"

#include "game/master/row/Relations.h"

#include <algorithm>

namespace korvan {

RewardLadder::RewardLadder(const std::vector<std::string>& ids, Order order)
{
    for (const auto& reward : getExisting<RankingRewardRow>(ids)) {
        steps.push_back(reward->getBorder());
        rewardIds[reward->getBorder()] = reward->getId();
        rewards[reward->getBorder()] = reward;
    }
    std::ranges::sort(steps);
    if (order == Order::LARGEST_FIRST)
        std::ranges::reverse(steps);
}

std::shared_ptr<RankingRewardRow> RewardLadder::getRewardAt(int border) const
{
    const auto found = rewards.find(border);
    return found == rewards.end() ? nullptr : found->second;
}

int RewardLadder::getStepAbove(long long value) const
{
    // An equal key is skipped, so a value on a step gets the following one. The keys are long
    // long, so a value beyond the int range isn't cut.
    const auto next = rewards.upper_bound(value);
    return next == rewards.end() ? 0 : next->second->getBorder();
}

}
