/*
 * Wraps one row of the transformation table, which ties a unit to the form it takes and to the
 * skills, music and voice of that change. Plain getters read the row, and the getters of masters
 * look up the unit or skill that an id in it names. The static functions go the other way,
 * starting from the resulting units.
 */
#pragma once

#include "game/master/row/Relations.h"
#include "game/master/skills/SkillMaster.h"
#include "game/master/units/UnitMaster.h"

namespace korvan {

// The form that a unit takes for a while in battle, under the id of the unit that transforms.
class UnitTransformationMaster : public PackedRow<UnitTransformationMaster, rows::UnitTransformation> {
public:
    using PackedRow::PackedRow;

    // The first transformation into that unit, or null.
    static std::shared_ptr<UnitTransformationMaster> searchForAfterUnit(const std::string& unitMasterId);
    // The ids come in string order, so "10" stands before "9".
    static std::set<std::string> getAfterTransformationUnitIds();

    std::string getId() const { return row.id(); }
    // The same value as getId, since the row's key is the unit before the change.
    std::string getBeforeUnitTransformationMasterId() const { return row.id(); }
    std::string getAfterTransformationUnitMasterId() const { return row.after_transformation_unit_master_id(); }
    int getPeriodTime() const { return row.period_time(); }
    std::string getTransformationSkillMasterId() const { return row.transformation_skill_master_id(); }
    std::string getTransformationMultiSkillMasterId() const { return row.transformation_multi_skill_master_id(); }
    std::string getBgmPath() const { return row.bgm_path(); }
    std::string getBgmMasterId() const { return row.bgm_master_id(); }
    std::string getVoicePath() const { return row.voice_path(); }
    auto getAfterTransformationUnitMaster() const { return UnitMaster::get(getAfterTransformationUnitMasterId()); }
    auto getTransformationSkillMaster() const { return getNamed<SkillMaster>(getTransformationSkillMasterId()); }
    auto getTransformationMultiSkillMaster() const
    {
        return getNamed<SkillMaster>(getTransformationMultiSkillMasterId());
    }
};

}
