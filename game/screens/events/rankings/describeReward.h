#pragma once

#include "game/assets/AssetToken.h"
#include "game/master/events/rankings/RankingRewardRow.h"
#include "game/master/rewards/RewardLine.h"

namespace korvan {

// What a reward of a ranking holds, in the order of each list. A bike is only told of as the reward of a score.
std::vector<RewardLine> describeScoreReward(const RankingRewardRow& reward);
std::vector<RewardLine> describeRankReward(const RankingRewardRow& reward);
void addRewardAssets(AssetNames& files, const RankingRewardRow& reward);

}
