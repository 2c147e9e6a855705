#pragma once

#include "game/battle/rules/BattleRecords.h"

// What an enemy's action does to the run. The renderers call these at the moment that they show it.
namespace korvan::enemySkillRules {

// Whether a buff of the party will soften this attack, which the soul gauge rewards.
bool isDamageCut(const BikeBattleAction& action);

// Gives the HP that is left. A last leaf leaves 1, and so does the riding lesson, though not against a counter attack.
int hurtParty(const BikeBattleAction& action, int damage);

// Lays the skill's buff on the party or the enemy, or lifts theirs. Nothing for a skill of another kind.
void changeBuffs(const BikeBattleAction& action);

// Each heals the enemy, tells the room and gives the amount. Only a skill uses up the debuffs that lessen it.
int healBySkill(const BikeBattleAction& action);
int healByRegen(const BikeBattleAction& action);

}
