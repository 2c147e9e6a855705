#pragma once

#include "game/assets/AssetToken.h"
#include "game/screens/results/shared/ResultPanel.h"
#include "game/screens/results/together/BattleResultParams.h"
#include "game/ui/layout/LayoutLoaderNode.h"

namespace korvan {

class GeekBoxNode;

// What the company has brought to each rider: a bike jumps, its rider's boxes fly out of it, and when all are there,
// they open.
class BattleResultMultiRewardLayer : public ResultPanel {
public:
    // Lets a rider's bike jump, and tells where it is at the top, in world points.
    using Jump = std::function<void(int playerNr, std::function<void(engine::Point)> onTop)>;

    static engine::Ref<BattleResultMultiRewardLayer> create(
        const AssetToken& token, const BattleResultParams& params, Jump jump)
    {
        return engine::create<BattleResultMultiRewardLayer>(token, params, std::move(jump));
    }
    static void getRequiredAssets(AssetNames& files);
    static void getRequiredContentAssets(AssetNames& files, const BattleResultParams& params);
    bool init(const AssetToken& token, const BattleResultParams& params, Jump jump);

    void startAnimation(Callback onEnd) override;
    void playEndAnimation(Callback onHidden) override;

private:
    struct Box {
        int playerNr;
        GeekBoxNode* node;
        engine::Node* holder;
    };

    void setPlayerReward(const AssetToken& token, const QuestReward& reward);
    void playTurnFrom(size_t first);
    void letFly(size_t first, size_t end, engine::Point from);
    void openRewardAnimation();

    engine::Ref<LayoutLoaderNode> layout;
    Jump jump;
    std::vector<Box> boxes; // rider by rider
    Callback onEnded;
};

}
