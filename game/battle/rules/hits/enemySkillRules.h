#pragma once

#include "game/battle/rules/hits/landHit.h"

// What an enemy's action does to the run. The renderers call these at the moment that they show it.
namespace korvan::enemySkillRules {

// Works the damage out, uses up the effects that take part and fills the soul gauge, the more if a buff softens the
// hit.
void landHit(const BikeBattleAction& action, Hit& hit, const SoulGaugeController& soulGauge);

// Takes the damage of a hit when the party has been thrown back, and gives the HP that is left. A last leaf leaves 1,
// and so does the riding lesson, though not against a counter attack.
int hurtParty(const BikeBattleAction& action, int damage);

// Lays the skill's buff or field, or lifts those that are there, or keeps the party's skills waiting. Nothing for a
// skill of another kind, nor for one that looks like a field and is none, or the other way round.
void changeBuffs(const BikeBattleAction& action);

// Each heals the enemy, tells the room and gives the amount. Only a skill uses up the debuffs that lessen it.
int healBySkill(const BikeBattleAction& action);
int healByRegen(const BikeBattleAction& action);

}
