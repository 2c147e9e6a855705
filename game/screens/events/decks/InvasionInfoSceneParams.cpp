/*
 * Gathers the three records of how others cleared a quest from the player's data and reads decks
 * and difficulties out of them, treating a missing record as empty.
 */
#include "game/screens/events/decks/InvasionInfoSceneParams.h"

#include "game/base/StringResource.h"
#include "game/master/quests/QuestMaster.h"

#include <fmt/format.h>

namespace korvan {

// `selected` isn't given here and stays SOLO; a caller that wants another tab first sets it
// afterwards.
InvasionInfoSceneParams InvasionInfoSceneParams::of(const std::shared_ptr<QuestMaster>& quest)
{
    const UserData* player = UserData::getInstance();
    const std::string id = quest->getID();
    return { quest, player->getQuestDeckList(id), player->getQuestDeckMultiList(id), player->getClearTimeRanking(id) };
}

// The list returned is a copy that may be filtered freely, but its entries point to the same decks
// as the record, so a change to a deck is seen by all.
InvasionInfoSceneParams::Decks InvasionInfoSceneParams::getDecks(InvasionInfoType type) const
{
    const auto decksOf = [](const auto& list) { return list ? Decks(list->getDeckList()) : Decks(); };
    switch (type) {
    case InvasionInfoType::SOLO: return decksOf(questDeckList);
    case InvasionInfoType::MULTI: return decksOf(questDeckMultiList);
    default: return decksOf(clearTimeRanking);
    }
}

// The count of difficulties serves as the number of the highest one.
InvasionInfoSceneParams::Decks InvasionInfoSceneParams::getFastestDecks() const
{
    return clearTimeRanking ? clearTimeRanking->getClearTimeRankingByDifficulty(getDifficultyCount()) : Decks();
}

int InvasionInfoSceneParams::getDifficultyCount() const
{
    const auto levels = questMaster->getQuestDifficultyMaster();
    return levels ? static_cast<int>(levels->getDifficultyList().size()) : 0;
}

// Minutes aren't carried into hours: 125 seconds give 02 and 05, 3725 give 62 and 05.
std::string describeClearTime(int seconds)
{
    return tableText("quest_Quest_clear_difficulty_ranking.4", fmt::format("{:02}", seconds / 60),
        fmt::format("{:02}", seconds % 60));
}

}
