#pragma once

#include "game/assets/AssetToken.h"
#include "game/screens/results/shared/MovieFollowers.h"

namespace korvan {

class BikeRankingResultRankNode;
class SceneParams;

// The player's row and a rival's change places in the ranking. The battle's record must outlive it.
class RankChangeView {
public:
    RankChangeView(const AssetToken& token, const SceneParams& battle, int64_t score);

    // `onShown` follows when both have their new rank.
    void show(engine::Node& scene, std::function<void()> onShown);
    void follow() const;

private:
    void changeRank();

    AssetToken token;
    const SceneParams& battle;
    int64_t score;
    std::string leaderImage;
    engine::Ref<BikeRankingResultRankNode> playersRow;
    engine::Ref<BikeRankingResultRankNode> rivalsRow;
    engine::Ref<engine::QAVNode> animation;
    MovieFollowers followers;
};

}
