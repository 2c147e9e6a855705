/*
 * Sets out the values in which a condition is expressed, and the functions that get them from
 * texts. The names for leader skills are aliases of the same types, so code written for one kind
 * takes the other, but a function can't be overloaded on the two. The functions are static and
 * their struct has no data, so a row class that inherits it gains no state.
 */
#pragma once

#include <string_view>

namespace korvan {

// What a condition measures.
enum class SkillConditionType {
    CURRENT_HP,
    MAX_HP,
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
    TEAM_TARGET_ELEMENT_NUM,
    TEAM_RACE_NUM,
    TEAM_TARGET_RACE_NUM,
    COMBO,
    // Lies apart from the run that ends with COMBO at 15, so a measure added after COMBO moves no
    // existing number.
    UNKNOWN = 9999,
};

enum class SkillConditionValueCompareType {
    EQUAL,
    OVER,
    UNDER,
    LARGER_THAN_OR_EQUAL_TO,
    LESS_THAN_OR_EQUAL_TO,
    UNKNOWN = 9999,
};

enum class SkillConditionValueType { REAL_NUMBER, RATE, UNKNOWN = 9999 };
enum class SkillConditionTargetType { SELF, ENEMY, UNKNOWN = 9999 };

// OFF turns a test around.
enum class SkillConditionOffType { OFF, ON };

using LeaderSkillConditionType = SkillConditionType;
using LeaderSkillConditionValueCompareType = SkillConditionValueCompareType;
using LeaderSkillConditionValueType = SkillConditionValueType;
using LeaderSkillConditionTargetType = SkillConditionTargetType;
using LeaderSkillConditionOffType = SkillConditionOffType;

// The texts of condition rows as values. Every kind of condition row inherits these.
struct SkillConditionWords {
    static SkillConditionType convertToSkillConditionType(std::string_view text);
    static SkillConditionValueCompareType convertToSkillConditionValueCompareType(std::string_view text);
    static SkillConditionValueType convertToSkillConditionValueType(std::string_view text);
    static SkillConditionTargetType convertToSkillConditionTargetType(std::string_view text);
    // The one converter here without an UNKNOWN, so a misspelt text can't be told from a plain ON.
    static SkillConditionOffType convertToSkillConditionOffType(std::string_view text);
};

}
