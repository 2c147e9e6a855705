#pragma once

#include "game/assets/AssetToken.h"
#include "game/master/rewards/RewardLine.h"
#include "game/screens/events/rankings/rankRewards.h"
#include "game/ui/layout/LayoutLoaderNode.h"

namespace korvan {

// A row of what the ranks earn: a rank, or the first and the last of a bracket, and up to five things beside it.
class RankingRewardNode : public engine::Node {
public:
    static engine::Ref<RankingRewardNode> create(const AssetToken& token, const RankReward& reward)
    {
        return engine::create<RankingRewardNode>(token, reward);
    }
    static void getRequiredAssets(AssetNames& files);
    bool init(const AssetToken& token, const RankReward& reward);

    // Tells more of the thing at this point, if there is one.
    void showDetailAt(engine::Point location) const;

private:
    void showRank(const RankReward& reward);
    void showItems();

    AssetToken token;
    LayoutLoaderNode* layout = nullptr;
    std::vector<RewardLine> items; // by place
};

}
