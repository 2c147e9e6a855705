/*
 * Keeps the strength and duration of an effect for the levels of a skill. A row reads its numbers
 * out of the JSON once, when it is built, so the setters change that object and not the table's
 * text.
 */
#pragma once

#include "game/master/row/LevelTable.h"

namespace korvan {

// The numbers of a skill's effect at one skill level.
class SkillPowerGrowthRow {
public:
    // Without an argument it reads an empty JsonFields, so a row can be made without a table and
    // then given a value and a period. Sub-values and wait have no setter.
    explicit SkillPowerGrowthRow(const JsonFields& level = {})
        : value(level.real("value"))
        , subValues(level.numbers("sub_value_list"))
        , period(level.integer("period"))
        , wait(level.integer("wait"))
    {
    }

    float getValue() const { return value; }
    void setValue(float newValue) { value = newValue; }
    const std::vector<float>& getSubValueList() const { return subValues; }
    int getPeriod() const { return period; }
    void setPeriod(int newPeriod) { period = newPeriod; }

    // Only single-effect skills keep their wait here.
    int getWait() const { return wait; }

private:
    float value;
    std::vector<float> subValues;
    int period;
    int wait;
};

class SkillPowerGrowthMaster
    : public LevelTableRow<SkillPowerGrowthMaster, MasterTypes::TYPE_SKILL_POWER_GROWTH, SkillPowerGrowthRow> {
public:
    using LevelTableRow::LevelTableRow;
};

}
