#pragma once

#include "game/battle/rules/BikeState.h"

// Whether a skill, or one of its effects, may run now. Nothing here changes anything; BikeState tells more of each.
namespace korvan {

using SkillUser = BikeState::Unit; // null for an artifact's skill

bool canExecSkill(const BikeState& run, const SkillUser& unit, const SkillMaster& skill, int level);
bool canExecSkill(const BikeState& run, const SkillUser& unit, const BikeState::Component& component, int level,
    bool isTransformation);
bool canExecSkillBeforeSetup(const BikeState& run, const SkillUser& unit, const BikeState::Component& component,
    int level, bool isTransformation);

}
