#include "game/master/story/SectionMaster.h"

#include <algorithm>

namespace korvan {

std::vector<std::string> SectionMaster::getQuestMasterIds() const
{
    std::vector<std::string> ids;
    for (const auto& quest : quests)
        ids.push_back(quest->getID());
    return ids;
}

bool SectionMaster::isExistMultiplayQuest() const
{
    return std::ranges::any_of(
        quests, [](const auto& quest) { return quest->getPlayType() != QuestMaster::PlayType::SINGLE; });
}

}
