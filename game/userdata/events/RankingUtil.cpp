/*
 * Lists ranking ids, either all from the master table or just those that can be played now. The
 * second list is reached through the sections, as a ranking counts only while a section that has
 * it is open too.
 */
#include "game/userdata/events/RankingUtil.h"

#include "game/master/events/rankings/RankingMaster.h"
#include "game/master/story/SectionMaster.h"
#include "game/userdata/clock/Schedule.h"
#include "game/userdata/quests/QuestBook.h"

#include <algorithm>

namespace korvan {

std::vector<std::string> RankingUtil::getAllRankingIds()
{
    std::vector<std::string> ids;
    for (const auto& row : findMasterRows(MasterTypes::TYPE_RANKING))
        ids.push_back(JsonFields(row).text("id"));
    return ids;
}

std::vector<std::string> RankingUtil::getCanPlayRankingIds()
{
    std::vector<std::string> ids;
    for (const auto& section : SectionMaster::getAll()) {
        const auto ranking = section->getRanking();
        if (!ranking || !Schedule::canPlay(section->getScheduleIds()) || !Schedule::canPlay(ranking->getScheduleIds()))
            continue;
        // A quest counts as unlocked once the quest book has an entry for it, cleared or not.
        const bool isUnlocked =
            std::ranges::any_of(section->getQuestMasterIds(), [](auto& id) { return QuestBook::get(id) != nullptr; });
        // Several sections may lead to the same ranking; its id is added only for the first that
        // qualifies.
        if (isUnlocked && std::ranges::count(ids, ranking->getId()) == 0)
            ids.push_back(ranking->getId());
    }
    return ids;
}

}
