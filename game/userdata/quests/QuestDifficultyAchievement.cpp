#include "game/userdata/quests/QuestDifficultyAchievement.h"

#include "game/master/quests/QuestMaster.h"

namespace korvan {

bool QuestDifficultyAchievement::isComplete(const std::string& questId) const
{
    const auto quest = QuestMaster::get(questId);
    const auto levels = quest ? quest->getQuestDifficultyMaster() : nullptr;
    return getClearedDifficulty() == (levels ? std::ssize(levels->getDifficultyList()) : 0);
}

std::shared_ptr<QuestDifficultyAchievement> UserData::getQuestDifficultyAchievement(const std::string& questId) const
{
    return toRecord<QuestDifficultyAchievement>(findByIdentifier(TYPE_QUEST_DIFFICULTY_ACHIEVEMENT, questId));
}

}
