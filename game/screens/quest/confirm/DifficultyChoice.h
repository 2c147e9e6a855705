#pragma once

#include "game/battle/rules/QuestChoice.h"

namespace korvan {

class QuestDifficultyMaster;
class RankingDifficultyMaster;

// The level of difficulty at which a quest will be played, and where the player may choose another.
struct DifficultyChoice {
    int level = 0; // 0 when the quest has none
    // One at most: the levels of the section's ranking, or the quest's own.
    std::shared_ptr<RankingDifficultyMaster> ranking;
    std::shared_ptr<QuestDifficultyMaster> own;
    bool isOffered = false;

    // It begins with what the player chose last; if that isn't offered any longer, with the first level.
    static DifficultyChoice of(const QuestChoice& quest);
};

}
