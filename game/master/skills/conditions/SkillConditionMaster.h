#pragma once

#include "game/master/schema/skills_rows.h"
#include "game/master/skills/conditions/ConditionRow.h"

namespace korvan {

// What must hold for one effect of a skill to run.
class SkillConditionMaster : public ConditionRow<SkillConditionMaster, rows::SkillCondition> {
public:
    using ConditionRow::ConditionRow;
};

}
