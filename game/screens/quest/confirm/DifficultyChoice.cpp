/*
 * Decides at which level a quest starts and whether the player may change it. A ranking of the
 * section takes precedence, and the quest's own levels count only where there is none. The level
 * is settled apart from isOffered, so a quest can have a level without showing a choice.
 */
#include "game/screens/quest/confirm/DifficultyChoice.h"

#include "game/master/events/rankings/RankingMaster.h"
#include "game/master/quests/QuestMaster.h"
#include "game/master/quests/QuestMemoryMaster.h"
#include "game/master/story/ScenarioMaster.h"
#include "game/userdata/clock/Schedule.h"
#include "game/userdata/quests/recallDifficulty.h"

namespace korvan {

namespace {

// A single level is only worth showing for its rewards, which one player alone can earn.
bool isWorthShowing(const QuestMaster& quest, const QuestDifficultyMaster& levels, int chosen)
{
    const auto detail = levels.getDifficultyDetailMasterByDifficulty(chosen);
    // With a single level, a solo quest is offered only if the chosen level has special reward
    // units. Without a row for that level, nothing is offered.
    if (quest.getPlayType() == QuestMaster::PlayType::SINGLE) {
        if (!detail)
            return false;
        if (!detail->getSpecialRewardUnitMasterIds().empty())
            return true;
    }
    return levels.getDifficultyList().size() >= 2;
}

}

DifficultyChoice DifficultyChoice::of(const QuestChoice& chosen)
{
    const std::string id = chosen.quest->getID();
    const bool isMemory = chosen.scenario->isQuestMemory();
    const auto memory = isMemory ? QuestMemoryMaster::get(id) : nullptr;
    const bool keepsLevels = !isMemory || (memory && memory->hasDifficulties());
    // A memory starts from level 1 and any other quest from 0; this stands if no list of levels
    // applies.
    DifficultyChoice choice{ .level = isMemory ? 1 : 0 };
    if (!keepsLevels)
        return choice;

    if (const auto ranking = chosen.section->getRanking()) {
        // A memory of a ranking quest skips the schedule, but the ranking must still allow a
        // choice for this quest.
        if (!ranking->isDifficultyAdjustable(id) || !(isMemory || Schedule::canPlay(ranking->getScheduleIds())))
            return choice;
        choice.ranking = ranking->getRankingDifficulty();
        choice.level = choice.ranking ? recallDifficulty(id, choice.ranking->getDifficultyList()) : choice.level;
        // A ranking without levels of its own leaves the pointer null, and so offers nothing even
        // if the level is 1.
        choice.isOffered = choice.level > 0 && choice.ranking;
    } else if (const auto levels = chosen.quest->getQuestDifficultyMaster();
        levels && !levels->getDifficultyList().empty()) {
        choice.own = levels;
        choice.level = recallDifficulty(id, levels->getDifficultyList());
        choice.isOffered = isWorthShowing(*chosen.quest, *levels, choice.level);
    }
    return choice;
}

}
