#pragma once

#include "game/master/events/rankings/RankingRewardRow.h"

#include <map>

namespace korvan {

// The rewards of a ranking by their borders, which are either scores or ranks.
class RewardLadder {
public:
    enum class Order { SMALLEST_FIRST, LARGEST_FIRST };

    // An id without a row is left out. Of two rewards with one border the later counts, but both are steps.
    RewardLadder(const std::vector<std::string>& ids, Order order);

    const std::vector<int>& getSteps() const { return steps; }
    const std::map<int, std::string>& getRewardIds() const { return rewardIds; }

    // Null unless `border` is a step.
    std::shared_ptr<RankingRewardRow> getRewardAt(int border) const;

    // The smallest step above `value`, or 0.
    int getStepAbove(long long value) const;

private:
    std::vector<int> steps;
    std::map<int, std::string> rewardIds;
    std::map<long long, std::shared_ptr<RankingRewardRow>> rewards;
};

}
