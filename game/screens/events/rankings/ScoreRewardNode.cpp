/*
 * Makes a row for each thing that a score earns. `getRewardInfos` splits a reward into its lines
 * and gives each the same border, which `init` compares with the player's score.
 */
#include "game/screens/events/rankings/ScoreRewardNode.h"

#include "game/base/NumberUtil.h"
#include "game/screens/events/rankings/describeReward.h"

namespace korvan {

namespace {
constexpr RewardLineNode::Look LOOK{ Resources::Layout::RankingScoreRemunerationInfo, "ranking_count", true };
}

void ScoreRewardNode::getRequiredAssets(AssetNames& files)
{
    RewardLineNode::getRequiredAssets(files, LOOK);
}

std::vector<ScoreRewardInfo> ScoreRewardNode::getRewardInfos(const RankingRewardRow& reward)
{
    std::vector<ScoreRewardInfo> infos;
    for (RewardLine& line : describeScoreReward(reward))
        infos.push_back({ std::move(line), reward.getBorder() });
    return infos;
}

bool ScoreRewardNode::init(const AssetToken& token, const ScoreRewardInfo& info, long long ownScore)
{
    if (!RewardLineNode::init(token, LOOK, info))
        return false;
    // Reaching the border is enough: 5,000 meets a border of 5,000, and 4,999 does not.
    setCondition(NumberUtil::getNumberStringWithCommas(info.score), ownScore >= info.score);
    return true;
}

}
