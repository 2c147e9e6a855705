#pragma once

#include "game/master/row/LevelTable.h"

namespace korvan {

struct SkillGrowthRow {
    explicit SkillGrowthRow(const JsonFields& level)
        : nextExperience(level.integer("next_experience"))
    {
    }

    int nextExperience;
};

// The experience curve of a skill.
class SkillGrowthMaster : public LevelTableRow<SkillGrowthMaster, MasterTypes::TYPE_SKILL_GROWTH, SkillGrowthRow> {
public:
    using LevelTableRow::LevelTableRow;

    // What it takes from this level to the next; 0 beyond the curve.
    int getNextExperienceByLevel(int level) const
    {
        const auto* found = findLevel(level);
        return found ? found->nextExperience : 0;
    }
};

}
