#pragma once

#include "game/master/events/rankings/RankingRewardRow.h"
#include "game/ui/widgets/RewardLineNode.h"

namespace korvan {

// One of the things that a score earns.
struct ScoreRewardInfo : RewardLine {
    int score = 0;
};

// A row of what the scores earn.
class ScoreRewardNode : public RewardLineNode {
public:
    static engine::Ref<ScoreRewardNode> create(const AssetToken& token, const ScoreRewardInfo& info, long long ownScore)
    {
        return engine::create<ScoreRewardNode>(token, info, ownScore);
    }
    static void getRequiredAssets(AssetNames& files);
    static std::vector<ScoreRewardInfo> getRewardInfos(const RankingRewardRow& reward);
    bool init(const AssetToken& token, const ScoreRewardInfo& info, long long ownScore);
};

}
