#pragma once

#include "game/master/schema/bikes_rows.h"
#include "game/master/skills/conditions/ConditionRow.h"

namespace korvan {

// These two are numbered otherwise than their namesakes for the skills of units.
enum class BikePartsSkillConditionType {
    CURRENT_HP = 1,
    CHAIN,
    BOSS_BATTLE,
    NOT_BOSS_BATTLE,
    BUFF,
    NUM_OF_UNITS,
    TEAM_COST,
    ENEMY_ELEMENT,
    ENEMY_TYPE,
    CURRENT_TIME,
    TEAM_ELEMENT_NUM,
    TEAM_RACE_NUM,
    COMBO,
    RATE,
    UNKNOWN = 9999,
};
enum class BikePartsSkillConditionTargetType { SELF, ENEMY, OTHER, UNKNOWN = 9999 };

enum class BikePartsSkillConditionBuffType { BUFF, DEBUFF, UNKNOWN = 9999 };
using BikePartsSkillConditionValueType = SkillConditionValueType;
using BikePartsSkillConditionValueCompareType = SkillConditionValueCompareType;
using BikePartsSkillConditionOffType = SkillConditionOffType;

// What must hold for the skill of a bike part to run. Unlike the other conditions it gives its types as values.
class BikePartsSkillConditionMaster
    : public ConditionRow<BikePartsSkillConditionMaster, rows::BikePartsSkillCondition> {
public:
    using ConditionRow::ConditionRow;

    static BikePartsSkillConditionType convertToSkillConditionType(std::string_view text);
    static BikePartsSkillConditionTargetType convertToSkillConditionTargetType(std::string_view text);
    static BikePartsSkillConditionBuffType convertToBuffType(std::string_view text);

    auto getType() const { return convertToSkillConditionType(row.type()); }
    auto getValueType() const { return convertToSkillConditionValueType(row.value_type()); }
    auto getValueCompareType() const { return convertToSkillConditionValueCompareType(row.value_compare_type()); }
};

}
