#pragma once

#include "game/master/row/LevelTable.h"

namespace korvan {

// The skill experience that a unit of one level gives when it is used up as material.
class SkillMaterialGrowthRow : JsonFields {
public:
    explicit SkillMaterialGrowthRow(const JsonFields& level = {})
        : JsonFields(level)
    {
    }

    std::string getLevel() const { return text("level"); }
    int getMaterialExperience() const { return integer("material_experience"); }
};

class SkillMaterialGrowthMaster
    : public LevelTableRow<SkillMaterialGrowthMaster, MasterTypes::TYPE_SKILL_MATERIAL_GROWTH, SkillMaterialGrowthRow> {
public:
    using LevelTableRow::LevelTableRow;
};

}
