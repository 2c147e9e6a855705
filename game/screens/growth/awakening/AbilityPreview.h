#pragma once

#include "game/assets/AssetToken.h"
#include "game/ui/layout/LayoutLoaderNode.h"

namespace korvan {

class SkillMaster;
struct AbilityStep;

// What an ability does before and after a step, on the confirmation's layout. That has three views, of which one stays:
// for an ability that changes the skill, for one that changes the leader skill, and for any other.
class AbilityPreview {
public:
    AbilityPreview(LayoutLoaderNode& page, const AssetToken& token, const AbilityStep& step);

    // False when it compares two skills; then the unit's picture has no room.
    bool show();

private:
    struct Side;
    struct SkillTags;

    void showAbility();
    void showSides(const Side& before, const Side& after);
    void showSide(const Side& side, int level);
    void showSkills(const std::string& newId);
    void showSkill(const SkillTags& tags, const SkillMaster& skill);
    void showLeaderSkills(const std::string& newId);
    void addIcon(int holder, bool isAsleep = false);

    LayoutLoaderNode& page;
    AssetToken token;
    const AbilityStep& step;
};

}
