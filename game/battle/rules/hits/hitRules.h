#pragma once

#include "game/battle/rules/BattleRecords.h"
#include "game/master/elements/Element.h"

// What becomes of an action when it reaches its target. All draws come from the battle's generator, in a fixed order,
// so that a resumed or shared run goes the same way.
namespace korvan {

class BikePartsSkillCritical;

namespace hitRules {

// By blindness, which is used up by it, a target that the skill doesn't fit, camouflage or the field.
bool drawMiss(const BikeBattleAction& action);

// The unit that blocks an enemy's attack, or null.
std::shared_ptr<BikeUnit> drawBlocker(const BikeBattleAction& action);

bool drawCritical(const BikeBattleAction& action);

// A raid boss may shake a debuff off, or turn it into a buff of its own.
bool drawDodge(const BikeBattleAction& action);
bool isConverted(const BikeBattleAction& action);

struct CriticalChance {
    float ratio = 0;
    bool isCertain = false;
};

// `ratio` together with what the bike's running parts add for this skill.
CriticalChance calcCriticalByBikePartsSkill(const std::vector<std::shared_ptr<BikePartsSkillCritical>>& parts,
    float ratio, const std::shared_ptr<SkillComponentMaster>& component, Element element,
    const std::vector<Element>& subElements);

}

}
