#pragma once

#include "game/master/skills/vocabulary/BattleActionType.h"
#include "game/master/skills/vocabulary/SkillEffectType.h"

#include <span>
#include <string_view>

namespace korvan {

// One step in the animation of a battle action.
enum class BattleAnimState {
    NONE,
    BEFORE_CLEAN_UP,
    CUT_IN_SPECIAL,
    CUT_IN_ENTIRE_SKILL,
    FAILED_SKILL,
    MIRU_SUMMON,
    SWITCH_SUBJECT,
    JUMP,
    SUBJECT,
    BULLET,
    TARGET,
    SWITCH_LEADER,
    NONE_EFFECT,
    DEAD_ANIM,
    END_EFFECT,
    AFTER_CLEAN_UP,
};

std::string_view getName(BattleAnimState state);

// The steps in which one battle action is shown, and how far it has come. An action of an unknown kind or effect has
// no steps and stays at NONE.
class SkillEffectSequence {
public:
    // The effect, and who acts, count only for attacks and skills.
    SkillEffectSequence(BattleActionType action, SkillEffectType effect, bool hasSubjectEnemy);

    BattleAnimState getCurrentState() const { return states.empty() ? BattleAnimState::NONE : states.front(); }

    // Moves on and returns the new step; the last step is never left.
    BattleAnimState goNextState();

private:
    std::span<const BattleAnimState> states; // the current step and those after it
};

}
