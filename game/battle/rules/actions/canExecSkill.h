#pragma once

#include "game/battle/rules/BattleRecords.h"

// Whether a skill, or one of its effects, may run now. Nothing here changes anything; BikeState tells more of each.
// The unit is null for an artifact's skill.
namespace korvan {

class BikeState;

bool canExecSkill(const BikeState& run, const std::shared_ptr<BikeUnit>& unit, const SkillMaster& skill, int level);
bool canExecSkill(const BikeState& run, const std::shared_ptr<BikeUnit>& unit,
    const std::shared_ptr<SkillComponentMaster>& component, int level, bool isTransformation);
bool canExecSkillBeforeSetup(const BikeState& run, const std::shared_ptr<BikeUnit>& unit,
    const std::shared_ptr<SkillComponentMaster>& component, int level, bool isTransformation);

}
