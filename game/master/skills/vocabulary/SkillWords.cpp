// The half of SkillUtil that converts between the tables' texts and the enumerations.
#include "game/master/skills/vocabulary/SkillWords.h"

namespace korvan::SkillUtil {

namespace {

// Saved battles hold an empty text for these types, so that is what they are written as.
bool isSavedWithoutName(SkillComponentType type)
{
    using enum SkillComponentType;
    // Both ranges go by the order in which SkillComponentType is declared: a value added between
    // their ends joins the types saved without a name, and moving an end changes which types are
    // saved empty.
    return (type >= ATTACK_NORMAL_AND_HEAL_FIX && type <= ATTACK_FIX_AND_BUFF_ATTACK) || isSelfDemeritBuffSkill(type)
        || (type >= COUNTERACT_ATTACK_DOWN && type <= COUNTERACT_HEAL_DOWN) || type == ITEM_CHAIN_DOWN
        || type == ITEM_CHAIN_DOWN_RATIO || type == NOTHING;
}

}

SkillComponentType convertToComponentType(std::string_view text)
{
    // A text that isn't in the table comes out as UNKNOWN rather than as an error. The converters
    // below work the same way, each with a table and an UNKNOWN of its own.
    return valueOf(COMPONENT_TYPES, text, SkillComponentType::UNKNOWN);
}

EnemySkillType convertToEnemySkillType(std::string_view text)
{
    return valueOf(ENEMY_SKILL_TYPES, text, EnemySkillType::UNKNOWN);
}

BikePartsSkillType convertToBikePartsSkillType(std::string_view text)
{
    return valueOf(BIKE_PARTS_SKILL_TYPES, text, BikePartsSkillType::UNKNOWN);
}

LeaderSkillType convertToLeaderSkillType(std::string_view text)
{
    return valueOf(LEADER_SKILL_TYPES, text, LeaderSkillType::UNKNOWN);
}

SkillEffectType convertToEffectType(std::string_view text)
{
    return valueOf(EFFECT_TYPES, text, SkillEffectType::UNKNOWN);
}

SkillValueType convertToSkillValueType(std::string_view text)
{
    return valueOf(VALUE_TYPES, text, SkillValueType::UNKNOWN);
}

SkillTargetType convertToTargetType(std::string_view text)
{
    return valueOf(TARGET_TYPES, text, SkillTargetType::UNKNOWN);
}

SkillPeriodType convertToPeriodType(std::string_view text)
{
    return valueOf(PERIOD_TYPES, text, SkillPeriodType::UNKNOWN);
}

std::string convertToString(SkillComponentType type)
{
    // Nameless types are caught before the table is asked. They share one text, so reading it back
    // can't tell which of them was written.
    return std::string(isSavedWithoutName(type) ? "" : textOf(COMPONENT_TYPES, type));
}

std::string convertToBikePartsSkillString(BikePartsSkillType type)
{
    return std::string(textOf(BIKE_PARTS_SKILL_TYPES, type));
}

}
