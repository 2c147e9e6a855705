#pragma once

#include "game/battle/rules/BattleRecords.h"
#include "game/master/elements/Element.h"
#include "game/master/skills/conditions/SkillConditionWords.h"

#include <optional>
#include <string>

// What the conditions of skills, leader skills and bike parts measure of the run. They also answer where there is no
// run, as on the deck screens.
namespace korvan::measures {

// As a number or in percent of the maximum; none for any other value type.
std::optional<float> hp(int current, int max, SkillConditionValueType valueType);
std::optional<float> partyHp(SkillConditionValueType valueType);
std::optional<float> enemyHp(SkillConditionValueType valueType); // 0 without an enemy

bool isBossBattle();

// Of the current enemy; empty without one.
const BikeBuffs& enemyBuffs();

// The word names an enemy's skill type, a unit's component type, or both.
bool hasBuffNamed(const BikeBuffs& buffs, const std::string& word);

// False unless the enemy lives.
bool isEnemyOf(const std::vector<Element>& elements);
bool isEnemyOf(const std::vector<std::string>& raceIds);

int cost(const BikeUnits& units);

// How many different ones the units have between them.
int elementKinds(const BikeUnits& units);
int raceKinds(const BikeUnits& units);

// Each unit counts once for every listed one that it has.
int matches(const BikeUnits& units, const std::vector<Element>& elements);
int matches(const BikeUnits& units, const std::vector<std::string>& raceIds);

}
