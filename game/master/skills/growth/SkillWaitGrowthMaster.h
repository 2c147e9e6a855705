#pragma once

#include "game/master/row/LevelTable.h"

namespace korvan {

// The turns that a skill needs to charge at one skill level.
class SkillWaitGrowthMasterRow {
public:
    explicit SkillWaitGrowthMasterRow(const JsonFields& level = {})
        : wait(level.integer("wait"))
    {
    }

    int getWait() const { return wait; }
    void setWait(int turns) { wait = turns; }

private:
    int wait;
};

class SkillWaitGrowthMaster
    : public LevelTableRow<SkillWaitGrowthMaster, MasterTypes::TYPE_SKILL_WAIT_GROWTH, SkillWaitGrowthMasterRow> {
public:
    using LevelTableRow::LevelTableRow;
};

}
