#include "game/master/skills/conditions/SkillConditionWords.h"

#include "game/master/Vocabulary.h"

namespace korvan {

namespace {

constexpr Word<SkillConditionType> TYPES[] = {
    { "current_hp", SkillConditionType::CURRENT_HP },
    { "max_hp", SkillConditionType::MAX_HP },
    { "chain", SkillConditionType::CHAIN },
    { "boss_battle", SkillConditionType::BOSS_BATTLE },
    { "not_boss_battle", SkillConditionType::NOT_BOSS_BATTLE },
    { "buff", SkillConditionType::BUFF },
    { "num_of_units", SkillConditionType::NUM_OF_UNITS },
    { "team_cost", SkillConditionType::TEAM_COST },
    { "enemy_element", SkillConditionType::ENEMY_ELEMENT },
    { "enemy_type", SkillConditionType::ENEMY_TYPE },
    { "current_time", SkillConditionType::CURRENT_TIME },
    { "team_element_num", SkillConditionType::TEAM_ELEMENT_NUM },
    { "team_target_element_num", SkillConditionType::TEAM_TARGET_ELEMENT_NUM },
    { "team_race_num", SkillConditionType::TEAM_RACE_NUM },
    { "team_target_race_num", SkillConditionType::TEAM_TARGET_RACE_NUM },
    { "combo", SkillConditionType::COMBO },
};

constexpr Word<SkillConditionValueCompareType> COMPARISONS[] = {
    { "equal", SkillConditionValueCompareType::EQUAL },
    { "over", SkillConditionValueCompareType::OVER },
    { "under", SkillConditionValueCompareType::UNDER },
    { "larger_than_or_equal_to", SkillConditionValueCompareType::LARGER_THAN_OR_EQUAL_TO },
    { "less_than_or_equal_to", SkillConditionValueCompareType::LESS_THAN_OR_EQUAL_TO },
};

constexpr Word<SkillConditionValueType> VALUE_TYPES[] = {
    { "real_number", SkillConditionValueType::REAL_NUMBER },
    { "rate", SkillConditionValueType::RATE },
};

constexpr Word<SkillConditionTargetType> TARGETS[] = {
    { "self", SkillConditionTargetType::SELF },
    { "enemy", SkillConditionTargetType::ENEMY },
    { "other", SkillConditionTargetType::ENEMY },
};

}

SkillConditionType SkillConditionWords::convertToSkillConditionType(std::string_view text)
{
    return valueOf(TYPES, text, SkillConditionType::UNKNOWN);
}

SkillConditionValueCompareType SkillConditionWords::convertToSkillConditionValueCompareType(std::string_view text)
{
    return valueOf(COMPARISONS, text, SkillConditionValueCompareType::UNKNOWN);
}

SkillConditionValueType SkillConditionWords::convertToSkillConditionValueType(std::string_view text)
{
    return valueOf(VALUE_TYPES, text, SkillConditionValueType::UNKNOWN);
}

SkillConditionTargetType SkillConditionWords::convertToSkillConditionTargetType(std::string_view text)
{
    return valueOf(TARGETS, text, SkillConditionTargetType::UNKNOWN);
}

SkillConditionOffType SkillConditionWords::convertToSkillConditionOffType(std::string_view text)
{
    return text == "off" ? SkillConditionOffType::OFF : SkillConditionOffType::ON;
}

}
