/*
 * Compares the highest cleared level with the levels that a quest offers.
 */
#include "game/userdata/quests/QuestDifficultyAchievement.h"

#include "game/master/quests/QuestMaster.h"

namespace korvan {

bool QuestDifficultyAchievement::isComplete(const std::string& questId) const
{
    const auto quest = QuestMaster::get(questId);
    const auto levels = quest ? quest->getQuestDifficultyMaster() : nullptr;
    // A quest without levels counts as having 0 of them.
    return getClearedDifficulty() == (levels ? std::ssize(levels->getDifficultyList()) : 0);
}

bool QuestDifficultyAchievement::mayPlay(const std::string& questId, const QuestDifficultyMaster& levels, int level)
{
    const auto achievement = get(questId);
    const int cleared = achievement ? achievement->getClearedDifficulty() : 0;
    // After clearing level 2, level 3 opens but 4 doesn't. Without a record only level 1 is open,
    // unless the levels are FREE.
    return levels.getUnlockType() == QuestDifficultyMaster::UnlockType::FREE || level <= cleared + 1;
}

}
