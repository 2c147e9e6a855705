#pragma once

#include "server/game/Call.h"
#include "server/game/quests/QuestTree.h"

namespace server {

// One player's ride of one quest, from its start to its end. Its record lies in the player's notes, so it outlives the
// server, and it alone says what the run pays.
//
//   "qsid", "quest_id", "section_id", "difficulty", "started_at", "retry_count"
//   "deck"       the deck's slots as they were at the start; missing for a fixed party
//   "host"       and "members", in a shared run
//   "drawn"      enemies, boxes and first-clear rewards, as the start's answer has them
//   "answer"     that of the end, once the run is over
//
// An area may add keys of its own.
class Run {
public:
    // A run of the request's "quest_id" and "difficulty" that isn't stored yet. Refuses an unknown quest.
    static Run describe(const Call& call);

    // The stored run that an end or a continue speaks of, with the right signature; else it refuses.
    static Run findNamed(const Call& call);

    // The record of the run that was started last; false when there is none, or it is over.
    static Row findOpen(const Player& player);

    Run(Tables& tables, Row record);

    // In place of the player's earlier runs. Another's invitation leaves those alone that may be under way.
    void store(const Player& player) const;

    std::string getQuestId() const { return record.text("quest_id"); }
    int getDifficulty() const { return record.integer("difficulty"); }
    bool isShared() const { return record.has("host"); }
    bool isWon() const { return record.flag("is_won"); }

    // The row that names the price, the missions and the first-clear rewards: a memory of a quest has its own.
    Row findTerms(Tables& tables) const;

    // The chosen step of the quest's difficulties; false when it has none.
    Row findDifficulty(Tables& tables) const;

    const Row record;
    const QuestPlace place;
    int stamina = 0; // what the start costs
};

// Whether the run of this record is another's, in which the player rides along.
bool isGuestIn(const Row& record, const Player& player);

}
