/*
 * Checks the stored choice against the offered ones, and writes to the settings just when it has
 * to fall back.
 */
#include "game/userdata/quests/recallDifficulty.h"

#include "game/userdata/settings/UserSettings.h"

#include <algorithm>

namespace korvan {

int recallDifficulty(const std::string& questId, const std::vector<int>& offered)
{
    if (offered.empty())
        return 0;
    const int last = UserSettings::getQuestDifficulty(questId);
    if (std::ranges::count(offered, last) > 0)
        return last;
    // Replaces the old choice for good: with 3 stored and 1 and 2 offered, 1 is stored.
    UserSettings::setQuestDifficulty(questId, offered.front());
    return offered.front();
}

}
