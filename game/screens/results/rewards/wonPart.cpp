/*
 * Looks for a main part first and then for a sub part, passing over one that has no entry in the
 * tables.
 */
#include "game/screens/results/rewards/wonPart.h"

#include "game/userdata/quests/QuestReward.h"

namespace korvan {

std::optional<BikePartsThumbnailNode::Subject> findWonPart(const QuestReward& reward)
{
    if (const auto& main = reward.getBikeMainParts(); main && main->getBikeMainPartsMaster())
        return main;
    if (const auto& sub = reward.getBikeSubParts(); sub && sub->getBikeSubPartsMaster())
        return sub;
    return std::nullopt;
}

}
