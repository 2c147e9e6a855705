#pragma once

#include "game/master/skills/SkillComponentMaster.h"

namespace korvan {

// The numbers of an effect at a skill level; all 0 for a level that its table lacks.
inline const SkillPowerGrowthRow& powerOf(const SkillComponentMaster& component, int level)
{
    static const SkillPowerGrowthRow NONE;
    const auto& growth = component.getSkillPowerGrowthMaster();
    const SkillPowerGrowthRow* row = growth ? growth->findLevel(level) : nullptr;
    return row ? *row : NONE;
}

}
