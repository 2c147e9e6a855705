#pragma once

#include "game/master/skills/vocabulary/BikePartsSkillType.h"
#include "game/master/skills/vocabulary/EnemySkillType.h"
#include "game/master/skills/vocabulary/LeaderSkillType.h"
#include "game/master/skills/vocabulary/SkillComponentType.h"
#include "game/master/skills/vocabulary/SkillEffectType.h"

namespace korvan {

// What the value of an effect measures. A saved run holds its number.
enum class SkillValueType { REAL_NUMBER, RATE, RATE_BY_MAX_HP, UNKNOWN = 9999 };

// Whom an enemy's skill is aimed at.
enum class SkillTargetType { PARTY, PARTY_ELEMENT, ENEMY, ENEMY_ELEMENT, OTHER = 5, UNKNOWN };

// What the period of an effect counts. A saved run holds its number.
enum class SkillPeriodType { ONE_SHOT, SECOND, ACTION, FOREVER, UNKNOWN };

// The family of a component type.
enum class SkillCategory { ATTACK, HEAL, BUFF, DEBUFF, ITEM, SPHERE_CHANGE, RISK = 7, COUNTERACT, OTHER };

// An effect that lies on the whole road, whichever side laid it. A saved run holds its number.
enum class FieldBuffType { NONE, ELEMENT, SLOW, SPHERE_DAMAGE, TRAP_DAMAGE, BLIND };

}
