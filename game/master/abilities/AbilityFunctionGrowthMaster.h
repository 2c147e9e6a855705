/*
 * Holds the numbers and texts behind an ability's effect, one row for each level. They are copied
 * out of the JSON fields when the row is made, so reading them later parses nothing.
 */
#pragma once

#include "game/master/row/LevelTable.h"

namespace korvan {

// The numbers of an ability's effect at one level.
class AbilityFunctionGrowthRow {
public:
    explicit AbilityFunctionGrowthRow(const JsonFields& level = {})
        : value(level.real("value"))
        , period(level.integer("period"))
        , subValues(level.numbers("sub_value_list"))
        , subValueStrings(level.texts("sub_value_string_list"))
    {
    }

    float getValue() const { return value; }
    // Changes this object only, not the JSON it was read from; `setPeriod` likewise. Whoever holds
    // the same row sees the new number.
    void setValue(float newValue) { value = newValue; }
    int getPeriod() const { return period; }
    void setPeriod(int newPeriod) { period = newPeriod; }
    const std::vector<float>& getSubValueList() const { return subValues; }
    const std::vector<std::string>& getSubValueStringList() const { return subValueStrings; }

private:
    float value;
    int period;
    std::vector<float> subValues;
    std::vector<std::string> subValueStrings;
};

class AbilityFunctionGrowthMaster : public LevelTableRow<AbilityFunctionGrowthMaster,
                                        MasterTypes::TYPE_ABILITY_FUNCTION_GROWTH, AbilityFunctionGrowthRow> {
public:
    using LevelTableRow::LevelTableRow;
};

}
