#pragma once

#include "game/userdata/rows/UserRow.h"

namespace korvan {

class QuestDifficultyMaster;

// The highest level of difficulty at which the player has cleared a quest.
class QuestDifficultyAchievement
    : public UserRow<QuestDifficultyAchievement, UserData::TYPE_QUEST_DIFFICULTY_ACHIEVEMENT> {
public:
    using UserRow::UserRow;

    std::string getUserId() const { return text("user_id"); }
    std::string getScenarioMasterId() const { return text("scenario_id"); }
    std::string getSectionMasterId() const { return text("section_id"); }
    std::string getQuestMasterId() const { return text("quest_id"); }
    int getClearedDifficulty() const { return integer("cleared_difficulty"); }
    void setClearedDifficulty(int value) { put("cleared_difficulty", value); }

    // Whether that is the last level of the quest.
    bool isComplete(const std::string& questId) const;

    // Where the levels open in turn, the player may go up to the one after the last that was cleared.
    static bool mayPlay(const std::string& questId, const QuestDifficultyMaster& levels, int level);

    bool save() const { return saveAs(getQuestMasterId()); }
};

}
