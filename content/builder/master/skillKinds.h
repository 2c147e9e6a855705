#pragma once

#include <string_view>
#include <vector>

namespace content {

using Words = std::vector<std::string_view>;

// A word for what a skill does, and those for how a battle shows it with which it is carried out: "" if none is needed.
struct SkillKind {
    std::string_view type;
    Words effects;
};

// The kinds for which something happens in a battle. The game knows more words than these, for whatever tables may
// hold them.
std::vector<SkillKind> getPartySkillKinds();
std::vector<SkillKind> getEnemySkillKinds();
Words getLeaderSkillTypes();

// The same for the rows of the older form, which describe their one effect themselves.
std::vector<SkillKind> getSingleEffectSkillKinds();
Words getSingleEffectLeaderSkillTypes();

}
