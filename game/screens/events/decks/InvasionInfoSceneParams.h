#pragma once

#include "game/userdata/events/ClearTimeRanking.h"
#include "game/userdata/quests/QuestDeckList.h"

namespace korvan {

class QuestMaster;

enum class InvasionInfoType { SOLO, MULTI, FAST_CLEAR };

// How other players have cleared a quest, as the server last told. Any of the three lists may be null.
struct InvasionInfoSceneParams {
    using Decks = QuestDeckList::Decks;

    static InvasionInfoSceneParams of(const std::shared_ptr<QuestMaster>& quest);

    // All decks of a list; none for a list that is null.
    Decks getDecks(InvasionInfoType type) const;
    // The fastest at the highest difficulty.
    Decks getFastestDecks() const;
    int getDifficultyCount() const;

    std::shared_ptr<QuestMaster> questMaster;
    std::shared_ptr<QuestDeckList> questDeckList;
    std::shared_ptr<QuestDeckMultiList> questDeckMultiList;
    std::shared_ptr<ClearTimeRanking> clearTimeRanking;
    InvasionInfoType selected = InvasionInfoType::SOLO; // what the player wants to see first
};

// Minutes and seconds, as the clear times are written.
std::string describeClearTime(int seconds);

}
