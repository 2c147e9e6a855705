/*
 * Builds the levels of a quest once, in the constructor, into a map for lookup by number and a
 * sorted list for display or iteration.
 */
#include "game/master/quests/difficulty/QuestDifficultyMaster.h"

#include <algorithm>

namespace korvan {

QuestDifficultyMaster::QuestDifficultyMaster(Source source)
    : JsonRow(std::move(source))
    , id(text("id"))
{
    for (const auto& [key, fields] : members("difficulty")) {
        // The key of the entry is ignored: the level's number comes from its own "difficulty"
        // field.
        const auto detail = std::make_shared<QuestDifficultyDetailMaster>(fields.getSource());
        details[detail->getDifficulty()] = detail;
        difficulties.push_back(detail->getDifficulty());
    }
    std::ranges::sort(difficulties);
}

QuestDifficultyMaster::Answer QuestDifficultyMaster::get(const std::string& id)
{
    const auto levels = JsonRow::get(id);
    levels->id = id;
    return levels;
}

std::shared_ptr<QuestDifficultyDetailMaster> QuestDifficultyMaster::getDifficultyDetailMasterByDifficulty(
    int difficulty) const
{
    // The check comes first because at() throws for a number that is not in the map.
    return hasDifficulty(difficulty) ? details.at(difficulty) : nullptr;
}

}
