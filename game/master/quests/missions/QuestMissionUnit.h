/*
 * Names a unit that a mission gives, with its level and skill level; QuestMissionMaster reads
 * these from its "unit_list".
 */
#pragma once

#include "game/master/row/JsonRow.h"

namespace korvan {

// A unit that a mission gives.
class QuestMissionUnit : public NestedJsonRow<QuestMissionUnit> {
public:
    using NestedJsonRow::NestedJsonRow;

    std::string getUnitMasterId() const { return text("unit_master_id"); }
    int getLevel() const { return integer("level"); }
    int getSkillLevel() const { return integer("skill_level"); }
};

}
