#pragma once

#include "engine/scene/Layer.h"
#include "game/screens/results/rewards/BikeResultRewardNode.h"
#include "game/ui/layout/LayoutLoaderNode.h"

namespace korvan {

class BikeQuest;

// What a won run has brought: units, parts for bikes, then the boxes from the road. They come on covered, and open one
// by one.
class BikeResultRewardListLayer : public engine::Layer {
public:
    using Callback = std::function<void()>;
    using RewardCallback = BikeResultRewardNode::RewardCallback;
    using Quest = std::shared_ptr<BikeQuest>;

    static engine::Ref<BikeResultRewardListLayer> create(const AssetToken& token, const Quest& quest)
    {
        return engine::create<BikeResultRewardListLayer>(token, quest);
    }
    static void getRequiredAssets(AssetNames& files);
    static void getRequiredContentAssets(AssetNames& files, const Quest& quest);
    bool init(const AssetToken& token, const Quest& quest);

    void setUpdateRewardCallback(RewardCallback callback) { updateReward = std::move(callback); }
    bool rewardIsEmpty() const { return tiles.empty(); }

    // Also tells of the boxes that can't be shown. Without tiles it ends at once.
    void startAnimation(Callback onEnd);
    void playEndAnimation(Callback onHidden);

private:
    bool addRewardNode(engine::Ref<BikeResultRewardNode> tile);

    engine::Ref<LayoutLoaderNode> layout;
    std::vector<BikeResultRewardNode*> tiles;
    std::vector<std::shared_ptr<TreasureBox>> unshownBoxes;
    RewardCallback updateReward;
};

}
