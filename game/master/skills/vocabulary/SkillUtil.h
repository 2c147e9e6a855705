#pragma once

#include "game/master/skills/vocabulary/SkillTypes.h"

#include <string>
#include <string_view>

// The words of the skill tables, and the families into which the battle's rules group the skill types.
namespace korvan::SkillUtil {

// Texts are compared exactly; one outside the vocabulary gives UNKNOWN.
SkillComponentType convertToComponentType(std::string_view text);
EnemySkillType convertToEnemySkillType(std::string_view text);
BikePartsSkillType convertToBikePartsSkillType(std::string_view text);
LeaderSkillType convertToLeaderSkillType(std::string_view text);
SkillEffectType convertToEffectType(std::string_view text);
SkillValueType convertToSkillValueType(std::string_view text);
SkillTargetType convertToTargetType(std::string_view text);
SkillPeriodType convertToPeriodType(std::string_view text);

// The text under which a saved battle holds the type. Some types have none and give "".
std::string convertToString(SkillComponentType type);
std::string convertToBikePartsSkillString(BikePartsSkillType type);

SkillCategory getCategory(SkillComponentType type);
bool isItemSkillFlight(SkillComponentType type);
bool isItemSkillInvincible(SkillComponentType type);
bool isPenetrationSkill(EnemySkillType type);
bool isHealOverMaxHpSkill(SkillComponentType type);
bool isSameComboBuff(SkillComponentType first, SkillComponentType second);
bool isMultipleBuffSkill(SkillComponentType type);
bool isExceptionBuffType(SkillComponentType type);

// No flight goes with another, and of two invincibilities only the second kind may follow the first.
bool canExecuteItemSkills(SkillComponentType first, SkillComponentType second);

// A self demerit is an enemy's debuff that a unit puts on its own party.
bool isSelfDemeritBuffSkill(SkillComponentType type);
EnemySkillType convertSelfDemeritToEnemySkillType(SkillComponentType type);
bool isSameBuffType(SkillComponentType demerit, EnemySkillType debuff);

bool isFieldBuffSkill(SkillComponentType type);
bool isFieldBuffSkill(EnemySkillType type);
FieldBuffType convertSkillTypeToFieldBuffType(SkillComponentType type);
FieldBuffType convertSkillTypeToFieldBuffType(EnemySkillType type);

}
