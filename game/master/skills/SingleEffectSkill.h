#pragma once

#include "game/master/skills/SkillMaster.h"

namespace korvan {

// A skill row of the older form, which lists no components but describes one effect, or a fixed pair, itself.
// This translates it, so that nobody else need know of the form.
class SingleEffectSkill {
public:
    explicit SingleEffectSkill(rows::Skill row);

    // Whether the form had that type, either alone or as one of its pairs.
    static bool standsAlone(SkillComponentType type);
    static bool isPair(SkillComponentType type);

    // What one of the form's effect types is called since. One without a successor shows as a plain attack.
    static SkillEffectType getSuccessor(SkillEffectType old);

    // None for a type that the form never had.
    SkillMaster::Components makeComponents() const;
    std::shared_ptr<SkillWaitGrowthMaster> makeWaitGrowth() const;
    bool isContinuous() const { return type == SkillComponentType::ATTACK_NORMAL_AND_HEAL_FIX; }

private:
    using Fields = SkillComponentMaster::Fields;

    std::vector<Fields> split() const;
    Fields whole() const;
    Fields attackPart(SkillComponentType attack) const;
    Fields followingPart(SkillComponentType following) const;
    Fields buffPart() const;
    Fields aimed(Fields part) const;

    rows::Skill row;
    SkillComponentType type;
    SkillEffectType effect;
    std::shared_ptr<SkillPowerGrowthMaster> power;
};

}
