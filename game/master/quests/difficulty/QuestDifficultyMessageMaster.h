#pragma once

#include "game/master/row/JsonRow.h"

namespace korvan {

// The text that goes with a level of difficulty.
class QuestDifficultyMessageMaster
    : public JsonRow<QuestDifficultyMessageMaster, MasterTypes::TYPE_QUEST_DIFFICULTY_MESSAGE> {
public:
    using JsonRow::JsonRow;

    std::string getId() const { return text("id"); }
    std::string getMessage() const { return text("message"); }
};

}
