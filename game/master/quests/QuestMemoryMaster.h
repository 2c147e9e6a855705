#pragma once

#include "game/master/quests/FirstClearRow.h"

namespace korvan {

// A quest offered again from the menu of memories, with a cost and rewards of its own.
class QuestMemoryMaster : public FirstClearRow<QuestMemoryMaster, rows::QuestMemory> {
public:
    using FirstClearRow::FirstClearRow;

    std::string getQuestMasterID() const { return row.quest_master_id(); }
    int getStamina() const { return row.stamina(); }
    bool hasDifficulties() const { return row.has_difficulties(); }
    int getBaseSC1() const { return row.base_sc1(); }
    int getBaseUserExperience() const { return row.base_user_experience(); }
    int getBaseUnitExperience() const { return row.base_unit_experience(); }
};

}
