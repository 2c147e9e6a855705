#pragma once

#include "game/battle/rules/BattleRecords.h"
#include "game/master/skills/conditions/SkillConditionWords.h"

// Whether the conditions of skills and leader skills hold, by what `measures` finds in the run.
namespace korvan {

class LeaderSkillConditionMaster;
class SkillConditionMaster;

namespace skillConditions {

// What a condition looks at where its caller has a say.
struct Scope {
    const BikeUnits& unitsWithElements;
    const BikeBuffs& partyBuffs;
    const BikeBuffs& enemyBuffs;
};

// A condition that the tables lack asks for nothing.
bool hold(const std::shared_ptr<SkillConditionMaster>& condition, const Scope& scope);
bool hold(const std::shared_ptr<LeaderSkillConditionMaster>& condition, const Scope& scope);

bool compare(float measured, float target, SkillConditionValueCompareType comparison);

}

}
