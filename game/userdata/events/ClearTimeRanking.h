#pragma once

#include "game/base/Json.h"

namespace korvan {

class QuestDeck;

// The decks with which an event quest was cleared fastest.
class ClearTimeRanking {
public:
    explicit ClearTimeRanking(json_t* row);

    static std::shared_ptr<ClearTimeRanking> create(json_t* row) { return std::make_shared<ClearTimeRanking>(row); }

    const std::string& getQuestMasterId() const { return questMasterId; }

    // Fastest first; equal times keep their order.
    std::vector<JsonPtr> getDeckRowsByDifficulty(int difficulty) const;

    // As records, all or those of a difficulty.
    std::vector<std::shared_ptr<QuestDeck>> getDeckList() const;
    std::vector<std::shared_ptr<QuestDeck>> getClearTimeRankingByDifficulty(int difficulty) const;

private:
    std::string questMasterId;
    std::vector<JsonPtr> decks;
};

}
