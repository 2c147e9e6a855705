#pragma once

#include "engine/scene/Layer.h"
#include "game/assets/AssetToken.h"
#include "game/ui/layout/LayoutLoaderNode.h"

namespace korvan {

class RankingDetail;
class RankingMaster;

// The panel on the left of a ranking's quests: the player between two neighbours, the next score that earns a reward,
// and the ways to the whole ranking and to its rules.
class SimpleRankingLayer : public engine::Layer {
public:
    using Event = std::shared_ptr<RankingMaster>;
    using Entries = std::vector<std::shared_ptr<RankingDetail>>;

    static engine::Ref<SimpleRankingLayer> create(const AssetToken& token, const Event& ranking)
    {
        return engine::create<SimpleRankingLayer>(token, ranking);
    }
    static void getRequiredAssets(AssetNames& files);
    static void getRequiredContentAssets(AssetNames& files, const RankingMaster& ranking);
    bool init(const AssetToken& token, const Event& ranking);

    void slideIn();
    void slideOut();
    engine::Rect getTouchableRect() const;

    // Fetches the pictures of whoever is shown, and shows them anew.
    void onEnter() override;

    // The player's entry and up to two that stand next to it, by rank. Empty without one of the player's.
    static Entries findNeighbours(const std::string& rankingId);

private:
    void showStanding();
    void showRows(const Entries& entries);
    void openHelp() const;

    AssetToken token;
    Event ranking;
    LayoutLoaderNode* panel = nullptr;
    std::vector<engine::Ref<engine::Node>> rows;
};

}
