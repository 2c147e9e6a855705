/*
 * A result step that builds its score nodes while it is set up, brings them in and counts them up
 * on startAnimation, and takes them out again on playEndAnimation.
 */
#pragma once

#include "game/assets/AssetToken.h"
#include "game/screens/results/shared/ResultPanel.h"
#include "game/screens/results/together/BattleResultParams.h"
#include "game/ui/layout/LayoutLoaderNode.h"

namespace korvan {

class MultiResultScoreNode;

// What each rider has done for the shared run, side by side.
class BattleResultMultiScoreLayer : public ResultPanel {
public:
    static engine::Ref<BattleResultMultiScoreLayer> create(const AssetToken& token, const BattleResultParams& params)
    {
        return engine::create<BattleResultMultiScoreLayer>(token, params);
    }
    static void getRequiredAssets(AssetNames& files);
    static void getRequiredContentAssets(AssetNames& files, const BattleResultParams& params);
    bool init(const AssetToken& token, const BattleResultParams& params);

    // The callback follows the end of the counting, not the moment when the nodes have come in.
    void startAnimation(Callback onEnd) override;
    void playEndAnimation(Callback onHidden) override;

private:
    void countAll(const Callback& onEnd) const;

    engine::Ref<LayoutLoaderNode> layout;
    // Plain pointers to nodes that sit in the layout, which has to stay for as long as they are
    // used.
    std::vector<MultiResultScoreNode*> scores; // at least one
};

}
