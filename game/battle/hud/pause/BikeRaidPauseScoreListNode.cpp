/*
 * Writes a player's name, rank and score into a row and leaves one of its four medals visible.
 */
#include "game/battle/hud/pause/BikeRaidPauseScoreListNode.h"

#include "game/assets/assetPath.h"
#include "game/ui/layout/LayoutLoader.h"

namespace korvan {

using namespace engine;

namespace {
enum Tag { NAME = 3, RANK = 6, SCORE = 10, FIRST_MEDAL = 13 };
constexpr int MEDALS = 4; // the last is for all other ranks
}

void BikeRaidPauseScoreListNode::getRequiredAssets(AssetNames& names)
{
    addAssets(names, Resources::Layout::RaidPauseRankList);
}

bool BikeRaidPauseScoreListNode::init(const AssetToken& token, int rank, const std::string& name, int score)
{
    auto* layout = addLayout(*this, token, Resources::Layout::RaidPauseRankList);
    layout->write(NAME, name);
    layout->write(RANK, std::to_string(rank));
    layout->write(SCORE, std::to_string(score));
    // Ranks count from 1. Rank 2 shows the second medal at tag 14, and rank 7 is cut to 4 and
    // shows the last, at tag 16.
    for (int medal = 0; medal < MEDALS; ++medal)
        layout->child(FIRST_MEDAL + medal)->setVisible(medal + 1 == std::min(rank, MEDALS));
    return true;
}

}
