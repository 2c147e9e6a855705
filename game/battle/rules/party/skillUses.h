#pragma once

#include "game/master/skills/SkillMaster.h"

// How often the skill of a unit or an artifact may be used in one run.
namespace korvan::skillUses {

constexpr int UNLIMITED = -1;

inline int atStart(const SkillMaster& skill)
{
    const int limit = skill.getFbsSkillMaster().usable_count();
    return limit > 0 ? limit : UNLIMITED;
}

inline int afterUse(int left)
{
    return left > 0 ? left - 1 : left;
}

// A skill that has failed isn't used up.
inline int afterRefund(int left, const std::shared_ptr<SkillMaster>& skill)
{
    return left != UNLIMITED && skill && left < atStart(*skill) ? left + 1 : left;
}

}
