#pragma once

#include "engine/graphics/nodes/Sprite.h"
#include "game/assets/AssetToken.h"
#include "game/ui/layout/LayoutLoaderNode.h"

namespace korvan {

// One row of a ranking: a player's leader, name, score and rank. Its frame and leaf tell the first ranks apart.
class BikeRankingResultRankNode : public engine::Node {
public:
    static void getRequiredAssets(AssetNames& names);
    static void getRequiredContentAssets(AssetNames& names, const std::string& leaderImagePath);
    static engine::Ref<BikeRankingResultRankNode> create(const AssetToken& token, bool isPlayer,
        const std::string& name, const std::string& leaderImagePath, const std::string& score, int rank)
    {
        return engine::create<BikeRankingResultRankNode>(token, isPlayer, name, leaderImagePath, score, rank);
    }
    bool init(const AssetToken& token, bool isPlayer, const std::string& name, const std::string& leaderImagePath,
        const std::string& score, int rank);

    void updateValues(const std::string& score, int rank, const std::string& leaderImagePath);
    // A light sweeps across the row, once.
    void shine();
    engine::Size getRootContentSize() const { return root->getContentSize(); }

private:
    void clipSweep();

    AssetToken token;
    engine::Ref<LayoutLoaderNode> root;
    engine::Ref<LayoutLoaderNode> rankBlock;
    engine::Node* sweep = nullptr;
    engine::Ref<engine::Sprite> glow;
};

}
