#pragma once

#include "game/base/Resources.h"
#include "game/screens/results/rewards/BikeResultRewardNode.h"
#include "game/screens/results/shared/ResultPanel.h"
#include "game/screens/results/shared/revealInTurn.h"
#include "game/ui/layout/LayoutLoaderNode.h"

namespace korvan {

class BikeQuest;

// What a won run has brought: units, parts for bikes, then the boxes from the road. They come on covered, and open one
// by one.
class BikeResultRewardListLayer : public ResultPanel {
public:
    using RewardCallback = BikeResultRewardNode::RewardCallback;
    using Quest = std::shared_ptr<BikeQuest>;

    // Where the tiles go: the first one's tag, and from each to the next.
    struct Look {
        Resources::Layout layout;
        int firstPlace;
        int step;
        bool boxesQuestRewards; // else the quest's own rewards come as tiles, too
    };
    static const Look SOLO;
    static const Look SHARED;

    static engine::Ref<BikeResultRewardListLayer> create(const AssetToken& token, const Quest& quest)
    {
        return engine::create<BikeResultRewardListLayer>(token, quest, SOLO);
    }
    static void getRequiredAssets(AssetNames& files, const Look& look = SOLO);
    static void getRequiredContentAssets(AssetNames& files, const Quest& quest);
    bool init(const AssetToken& token, const Quest& quest, const Look& look);

    void setUpdateRewardCallback(RewardCallback callback) { updateReward = std::move(callback); }
    bool rewardIsEmpty() const { return tiles.empty(); }

    // Also tells of the boxes that can't be shown. Without tiles it ends at once.
    void startAnimation(Callback onEnd) override;
    void playEndAnimation(Callback onHidden) override;

private:
    bool addRewardNode(const engine::Ref<BikeResultRewardNode>& tile);
    void addBoxes(const AssetToken& token, const BikeQuest& quest);
    template <class Tile>
    bool place(const engine::Ref<Tile>& tile, void (Tile::*open)(Callback));

    const Look* look = nullptr;
    engine::Ref<LayoutLoaderNode> layout;
    std::vector<ResultTile> tiles;
    std::vector<std::shared_ptr<TreasureBox>> unshownBoxes;
    RewardCallback updateReward;
};

// That of a shared run, without what the company has brought.
class BattleResultRewardLayer : public BikeResultRewardListLayer {
public:
    static engine::Ref<BattleResultRewardLayer> create(const AssetToken& token, const Quest& quest)
    {
        return engine::create<BattleResultRewardLayer>(token, quest, SHARED);
    }
    static void getRequiredAssets(AssetNames& files) { BikeResultRewardListLayer::getRequiredAssets(files, SHARED); }
};

}
