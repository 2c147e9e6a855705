#pragma once

#include "game/battle/rules/BikeState.h"

// Whether a skill, or one of its effects, may run now. Nothing here changes anything; BikeState tells more of each.
// The unit is null for an artifact's skill.
namespace korvan {

bool canExecSkill(const BikeState& run, const BikeState::Unit& unit, const SkillMaster& skill, int level);
bool canExecSkill(const BikeState& run, const BikeState::Unit& unit, const BikeState::Component& component, int level,
    bool isTransformation);
bool canExecSkillBeforeSetup(const BikeState& run, const BikeState::Unit& unit, const BikeState::Component& component,
    int level, bool isTransformation);

}
