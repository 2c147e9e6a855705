#pragma once

#include "game/master/schema/skills_rows.h"
#include "game/master/skills/conditions/ConditionRow.h"

namespace korvan {

// What must hold for one effect of a leader skill to be in force.
class LeaderSkillConditionMaster : public ConditionRow<LeaderSkillConditionMaster, rows::LeaderSkillCondition> {
public:
    using ConditionRow::ConditionRow;
};

}
