/*
 * Holds a quest's ranked decks as shared JSON and filters, sorts and converts them on request.
 */
#include "game/userdata/events/ClearTimeRanking.h"

#include "game/base/LazyJSON.h"
#include "game/userdata/UserData.h"
#include "game/userdata/quests/QuestDeck.h"

#include <algorithm>

namespace korvan {

ClearTimeRanking::ClearTimeRanking(json_t* row)
    : questMasterId(LazyJSON::getStringByPath(row, "quest_master_id"))
{
    for (json_t* deck : json::items(json_object_get(row, "deck_list")))
        decks.push_back(json::share(deck));
}

std::vector<JsonPtr> ClearTimeRanking::getDeckRowsByDifficulty(int difficulty) const
{
    // Works on a copy, as decks must keep its order and all difficulties for later calls.
    std::vector<JsonPtr> ranked = decks;
    std::erase_if(ranked, [=](const JsonPtr& deck) { return RowFields(deck).integer("difficulty") != difficulty; });
    // Sorts upwards: 40, 35, 38 becomes 35, 38, 40.
    std::ranges::stable_sort(ranked, {}, [](const JsonPtr& deck) { return RowFields(deck).integer("clear_time"); });
    return ranked;
}

// Not sorted, unlike the list by difficulty.
std::vector<std::shared_ptr<QuestDeck>> ClearTimeRanking::getDeckList() const
{
    return UserData::toRecords<QuestDeck>(decks);
}

std::vector<std::shared_ptr<QuestDeck>> ClearTimeRanking::getClearTimeRankingByDifficulty(int difficulty) const
{
    return UserData::toRecords<QuestDeck>(getDeckRowsByDifficulty(difficulty));
}

}
