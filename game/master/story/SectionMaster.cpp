/*
 * Defines the section's methods that need the full types of its relations or walk its quests.
 * Rankings and death parties are looked up by id at each call; the quest list is already resolved.
 */
#include "game/master/story/SectionMaster.h"

#include "game/master/duels/DeathPartyMaster.h"
#include "game/master/events/rankings/RankingMaster.h"

#include <algorithm>

namespace korvan {

std::shared_ptr<RankingMaster> SectionMaster::getRanking() const
{
    return getNamed<RankingMaster>(getRankingMasterId());
}

std::shared_ptr<DeathPartyMaster> SectionMaster::getDeathPartyMaster() const
{
    return getNamed<DeathPartyMaster>(getDeathPartyMasterId());
}

std::vector<std::string> SectionMaster::getQuestMasterIds() const
{
    std::vector<std::string> ids;
    for (const auto& quest : quests)
        ids.push_back(quest->getID());
    return ids;
}

bool SectionMaster::isExistMultiplayQuest() const
{
    // False for a section without quests.
    return std::ranges::any_of(
        quests, [](const auto& quest) { return quest->getPlayType() != QuestMaster::PlayType::SINGLE; });
}

}
