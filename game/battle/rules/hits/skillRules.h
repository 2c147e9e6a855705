#pragma once

#include "game/battle/rules/BattleRecords.h"

#include <string>

// What a party action does to the run besides its damage. The renderers call these at the moment that they show it.
namespace korvan {

class SkillPowerGrowthRow;

namespace skillRules {

// 1 for an artifact.
int getSkillLevel(const BikeBattleAction& action);
// The effect's numbers at that level; all 0 where its table has none.
const SkillPowerGrowthRow& getPower(const BikeBattleAction& action);
bool isSkillAttack(const BikeBattleAction& action);
std::string getSkillName(const BikeBattleAction& action);

// A debuff that a unit puts on its own party may be refused; nothing else is.
bool isRefusedDemerit(const BikeBattleAction& action);

void layBuffOnParty(const BikeBattleAction& action);
// Also scores it in a raid, and lengthens the enemy's wait for a delay. One that a raid boss converts is its own then.
void layBuffOnEnemy(const BikeBattleAction& action, bool isConverted);
void layField(const BikeBattleAction& action);
void counteract(const SkillComponentMaster& component);

// Each gives the amount.
int healParty(const BikeBattleAction& action);
int payWithHp(const BikeBattleAction& action);

// A normal attack spends the gauge, brings the unit's skill nearer, and wears a lock on that skill down.
void spendActionGauge(BikeUnit& unit);
void useSkillLock(const BikeUnit& unit);

// Queues the enemy's counter attack, if it has the buff and the draw says so.
void drawCounterAttack(const std::shared_ptr<BikeEnemy>& enemy);

}

}
