/*
 * Declares a row that gets its rank, name and score when it is made and offers no way to change
 * them, so a new ranking needs new rows.
 */
#pragma once

#include "engine/scene/Node.h"
#include "game/assets/AssetToken.h"

namespace korvan {

// One player in the ranking of a raid's pause menu.
class BikeRaidPauseScoreListNode : public engine::Node {
public:
    static engine::Ref<BikeRaidPauseScoreListNode> create(
        const AssetToken& token, int rank, const std::string& name, int score)
    {
        return engine::create<BikeRaidPauseScoreListNode>(token, rank, name, score);
    }
    static void getRequiredAssets(AssetNames& names);
    bool init(const AssetToken& token, int rank, const std::string& name, int score);
};

}
