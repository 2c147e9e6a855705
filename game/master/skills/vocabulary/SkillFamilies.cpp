// The half of SkillUtil that groups skill types into families.
#include "game/master/skills/vocabulary/SkillUtil.h"

#include <utility>

namespace korvan::SkillUtil {

namespace {

using enum SkillComponentType;

// Each category with the first type beyond it.
constexpr std::pair<SkillCategory, int> CATEGORY_ENDS[] = {
    { SkillCategory::ATTACK, 1100 },
    { SkillCategory::OTHER, 2000 },
    { SkillCategory::HEAL, 3000 },
    { SkillCategory::BUFF, 4000 },
    { SkillCategory::DEBUFF, 5000 },
    { SkillCategory::ITEM, 6000 },
    { SkillCategory::SPHERE_CHANGE, 7000 },
    { SkillCategory::RISK, 8000 },
    { SkillCategory::COUNTERACT, 9000 },
};

// isSelfDemeritBuffSkill goes by the range of the enum and not by this table. A demerit added to
// that range needs a pair here too, or it converts to UNKNOWN.
constexpr std::pair<SkillComponentType, EnemySkillType> SELF_DEMERITS[] = {
    { SELF_BLIND, EnemySkillType::BLIND },
    { SELF_POISON, EnemySkillType::POISON },
    { SELF_CHAIN_LOCK, EnemySkillType::CHAIN_LOCK },
    { SELF_DEATH_TIMER, EnemySkillType::DEATH_TIMER },
    { SELF_ATTACK_DOWN, EnemySkillType::DEBUFF_ATTACK },
    { SELF_DAMAGE_UP, EnemySkillType::DEBUFF_DAMAGE_UP },
    { SELF_HEAL_DOWN, EnemySkillType::DEBUFF_HEAL },
};

// Both ends belong to the range. It compares the numbers of the enumerators, so a type placed
// between first and last joins the family without a change here.
template <class Type>
bool isBetween(Type type, Type first, Type last)
{
    return type >= first && type <= last;
}

// Units and enemies list the field effects in the order of FieldBuffType.
template <class Type>
FieldBuffType fieldBuffOf(Type type)
{
    // Without this test a type outside the range would be cast to a number that FieldBuffType does
    // not have.
    if (!isBetween(type, Type::FIELD_ELEMENT, Type::FIELD_BLIND))
        return FieldBuffType::NONE;
    // The 1 makes room for NONE at 0: FIELD_ELEMENT gives 0 + 1, ELEMENT, and the number after it
    // gives 1 + 1, SLOW. The order must therefore match in all three enums, without gaps.
    return static_cast<FieldBuffType>(static_cast<int>(type) - static_cast<int>(Type::FIELD_ELEMENT) + 1);
}

}

// The first end above the number wins, so the table must stay in rising order. 1099 is ATTACK,
// 1100 is OTHER and 2000 is already HEAL.
SkillCategory getCategory(SkillComponentType type)
{
    for (const auto& [category, end] : CATEGORY_ENDS) {
        if (static_cast<int>(type) < end)
            return category;
    }
    // Reached by numbers from 9000 on.
    return SkillCategory::OTHER;
}

bool isItemSkillFlight(SkillComponentType type)
{
    return type == ITEM_FLIGHT || type == ITEM_FLIGHT_MINI;
}

bool isItemSkillInvincible(SkillComponentType type)
{
    return type == ITEM_INVINCIBLE || type == ITEM_INVINCIBLE2;
}

bool isPenetrationSkill(EnemySkillType type)
{
    return isBetween(type, EnemySkillType::ATTACK_PENETRATION_NORMAL, EnemySkillType::ATTACK_PENETRATION_BY_MAX_HP);
}

bool isHealOverMaxHpSkill(SkillComponentType type)
{
    return isBetween(type, HEAL_NORMAL_OVER_MAX_HP, HEAL_BY_DAMAGE_OVER_MAX_HP);
}

// Both types must lie in the same run. A combo value and a combo limit value don't match, as they
// belong to different runs.
bool isSameComboBuff(SkillComponentType first, SkillComponentType second)
{
    const auto areBoth = [&](SkillComponentType from, SkillComponentType to) {
        return isBetween(first, from, to) && isBetween(second, from, to);
    };
    return areBoth(BUFF_COMBO_VALUE, BUFF_COMBO_LOCK) || areBoth(BUFF_COMBO_LIMIT_VALUE, BUFF_COMBO_LIMIT_LOCK);
}

bool isMultipleBuffSkill(SkillComponentType type)
{
    return type == BUFF_ATTACK || type == BUFF_DAMAGE_CUT || type == BUFF_CRITICAL_DAMAGE;
}

bool isExceptionBuffType(SkillComponentType type)
{
    return type == BUFF_AGILITY || type == BUFF_AGILITY_FEVER;
}

// The order of the arguments counts for invincibility: ITEM_INVINCIBLE and then ITEM_INVINCIBLE2
// is allowed, while the reverse or the same kind twice is not.
bool canExecuteItemSkills(SkillComponentType first, SkillComponentType second)
{
    if (isItemSkillInvincible(first) && isItemSkillInvincible(second))
        return first == ITEM_INVINCIBLE && second == ITEM_INVINCIBLE2;
    // Two flights are refused even if one is the mini kind. A flight with an invincibility passes,
    // and so does a pair with any type that is neither.
    return !(isItemSkillFlight(first) && isItemSkillFlight(second));
}

bool isSelfDemeritBuffSkill(SkillComponentType type)
{
    return isBetween(type, SELF_BLIND, SELF_HEAL_DOWN);
}

EnemySkillType convertSelfDemeritToEnemySkillType(SkillComponentType type)
{
    for (const auto& [demerit, debuff] : SELF_DEMERITS) {
        if (demerit == type)
            return debuff;
    }
    return EnemySkillType::UNKNOWN;
}

bool isSameBuffType(SkillComponentType demerit, EnemySkillType debuff)
{
    // The range is tested first because a type that is no demerit converts to UNKNOWN, and would
    // then count as the same as an UNKNOWN debuff.
    return isSelfDemeritBuffSkill(demerit) && convertSelfDemeritToEnemySkillType(demerit) == debuff;
}

bool isFieldBuffSkill(SkillComponentType type)
{
    // Asks the conversion itself, so the two can't disagree about which types are field effects.
    return fieldBuffOf(type) != FieldBuffType::NONE;
}

bool isFieldBuffSkill(EnemySkillType type)
{
    return fieldBuffOf(type) != FieldBuffType::NONE;
}

FieldBuffType convertSkillTypeToFieldBuffType(SkillComponentType type)
{
    return fieldBuffOf(type);
}

FieldBuffType convertSkillTypeToFieldBuffType(EnemySkillType type)
{
    return fieldBuffOf(type);
}

}
