/*
 * Describes one entry in the unit list of a grade reward: which unit, how many, and at what level
 * and skill level.
 */
#pragma once

#include "game/master/duels/grades/DeathPartyGradeRewardDescriptionMaster.h"
#include "game/master/row/PackedRow.h"
#include "game/master/schema/duels_rows.h"
#include "game/master/units/UnitMaster.h"

namespace korvan {

// Units in the reward of a grade.
class DeathPartyGradeRewardUnit : public PackedRow<DeathPartyGradeRewardUnit, rows::RewardUnit> {
public:
    using PackedRow::PackedRow;

    // The row stores only the unit's id, so this is a fresh lookup on each call, and the result
    // needs a null test.
    auto getUnitMaster() const { return UnitMaster::get(row.unit_master_id()); }
    int getCount() const { return row.count(); }
    int getLevel() const { return row.level(); }
    int getSkillLevel() const { return row.skill_level(); }
    std::string getDescriptionId() const { return row.description_id(); }
    std::string getDescription() const { return DeathPartyGradeRewardDescriptionMaster::describe(getDescriptionId()); }
};

}
