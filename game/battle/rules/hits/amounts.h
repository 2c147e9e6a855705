#pragma once

#include "game/battle/rules/BattleRecords.h"
#include "game/master/elements/Element.h"
#include "game/master/skills/vocabulary/SkillTypes.h"

namespace korvan {
class BikePartsSkillCritical;
class BikeState;
}

// The damage or the heal of one action: which effects take part, and what the formulas make of them. BikeState tells
// more of each.
namespace korvan::amounts {

using Unit = std::shared_ptr<BikeUnit>;
using Enemy = std::shared_ptr<BikeEnemy>;
using Component = std::shared_ptr<SkillComponentMaster>;

struct Counter {
    bool isOn = false;
    SkillValueType valueType = SkillValueType::UNKNOWN;
    float value = 0;
};

int usePartyAttack(BikeState& run, const Unit& unit, const Enemy& enemy, const Component& skill, int chainCount,
    bool isMiss, bool isCritical);
int useEnemyAttack(BikeState& run, const Enemy& enemy, const SharedEnemySkill& skill, int chainCount, bool lands,
    bool isCritical, const Counter& counter);
float useHeal(BikeState& run, const Unit& unit, const Component& skill);
float foreseeHeal(const BikeState& run, const Unit& unit, const Component& skill); // uses no effect up

// Whether the boost is for the skill's element, or else for one of its user's.
bool covers(const BikePartsSkillCritical& boost, const Component& skill, Element element,
    const std::vector<Element>& subElements);

}
