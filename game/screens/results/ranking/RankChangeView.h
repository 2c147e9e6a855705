#pragma once

#include "game/app/flow/RoadRecords.h"
#include "game/screens/results/shared/MovieFollowers.h"

namespace korvan {

class BikeRankingResultRankNode;

// The player's row and a rival's change places in the ranking.
class RankChangeView {
public:
    RankChangeView(const AssetToken& token, const RankingResult& result);

    // `onShown` follows when both have their new rank.
    void show(engine::Node& scene, std::function<void()> onShown);
    void follow() const;

private:
    void changeRank();

    AssetToken token;
    RankingResult result;
    std::string leaderImage;
    engine::Ref<BikeRankingResultRankNode> playersRow;
    engine::Ref<BikeRankingResultRankNode> rivalsRow;
    engine::Ref<engine::QAVNode> animation;
    MovieFollowers followers;
};

}
