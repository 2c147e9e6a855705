/*
 * Chooses the order of steps in which a battle action is played, and walks through it. The
 * constructor takes the action type, the effect type and whether an enemy acts through lookup
 * tables to one of the constant step lists, and keeps a view of that list. Each goNextState
 * narrows the view by its front step. The lists are shared and never written, so sequences of the
 * same kind don't disturb each other.
 */
#include "game/battle/actions/SkillEffectSequence.h"

namespace korvan {

namespace {

using enum BattleAnimState;
using Steps = std::span<const BattleAnimState>;

// Indexed by the numeric value of the state, so the names must stay in the order of the
// enumerators, with one for each.
constexpr std::string_view STATE_NAMES[] = { "NONE", "BEFORE_CLEAN_UP", "CUT_IN_SPECIAL", "CUT_IN_ENTIRE_SKILL",
    "FAILED_SKILL", "MIRU_SUMMON", "SWITCH_SUBJECT", "JUMP", "SUBJECT", "BULLET", "TARGET", "SWITCH_LEADER",
    "NONE_EFFECT", "DEAD_ANIM", "END_EFFECT", "AFTER_CLEAN_UP" };

// These lists need static storage, because a sequence only points into them. Each one ends with
// END_EFFECT, the step on which a sequence comes to rest; neither NONE nor AFTER_CLEAN_UP is part
// of a list.
constexpr BattleAnimState CUT_IN_ANIMATION[] = { BEFORE_CLEAN_UP, CUT_IN_SPECIAL, END_EFFECT };
constexpr BattleAnimState ENTIRE_SKILL_CUT_IN_ANIMATION[] = { BEFORE_CLEAN_UP, CUT_IN_ENTIRE_SKILL, END_EFFECT };
constexpr BattleAnimState FAILURE[] = { BEFORE_CLEAN_UP, FAILED_SKILL, END_EFFECT };
constexpr BattleAnimState SUMMON[] = { BEFORE_CLEAN_UP, MIRU_SUMMON, END_EFFECT };
constexpr BattleAnimState ATTACK[] = { SWITCH_SUBJECT, SUBJECT, BULLET, TARGET, DEAD_ANIM, END_EFFECT };
constexpr BattleAnimState ATTACK_BARRAGE[] = { SWITCH_SUBJECT, SUBJECT, TARGET, DEAD_ANIM, END_EFFECT };
constexpr BattleAnimState JUMP_ATTACK[] = { SWITCH_SUBJECT, JUMP, DEAD_ANIM, END_EFFECT };
constexpr BattleAnimState ENEMY_JUMP[] = { BEFORE_CLEAN_UP, CUT_IN_SPECIAL, JUMP, SUBJECT, BULLET, TARGET, DEAD_ANIM,
    END_EFFECT };
// Unlike ENEMY_JUMP, this goes from the bullet straight to the end, with neither TARGET nor
// DEAD_ANIM.
constexpr BattleAnimState ENEMY_JUMP_STAGE[] = { BEFORE_CLEAN_UP, CUT_IN_SPECIAL, JUMP, SUBJECT, BULLET, END_EFFECT };
// The attack order turned round: the target comes first and the subject last, with the bullet
// between them.
constexpr BattleAnimState ABSORPTION[] = { SWITCH_SUBJECT, TARGET, BULLET, SUBJECT, DEAD_ANIM, END_EFFECT };
constexpr BattleAnimState SWAP_LEADER_ONLY[] = { SWITCH_LEADER, SUBJECT, END_EFFECT };
constexpr BattleAnimState UNIT_ONLY[] = { SWITCH_SUBJECT, SUBJECT, END_EFFECT };
constexpr BattleAnimState NO_EFFECT[] = { NONE_EFFECT, END_EFFECT };
constexpr BattleAnimState ENEMY_SKILL[] = { BEFORE_CLEAN_UP, CUT_IN_SPECIAL, SWITCH_SUBJECT, SUBJECT, TARGET,
    END_EFFECT };
constexpr BattleAnimState TRANSFORMATION[] = { BEFORE_CLEAN_UP, SWITCH_SUBJECT, SUBJECT, TARGET, END_EFFECT };
constexpr BattleAnimState UNIT_FIELD[] = { BEFORE_CLEAN_UP, SWITCH_SUBJECT, SUBJECT, BULLET, TARGET, END_EFFECT };
constexpr BattleAnimState ENEMY_FIELD[] = { BEFORE_CLEAN_UP, CUT_IN_SPECIAL, SWITCH_SUBJECT, SUBJECT, BULLET, TARGET,
    END_EFFECT };
constexpr BattleAnimState GENERATE_AF[] = { BEFORE_CLEAN_UP, SWITCH_SUBJECT, SUBJECT, END_EFFECT };
constexpr BattleAnimState ENEMY_RECEIVED_LIGHTNING_DAMAGE[] = { TARGET, DEAD_ANIM, END_EFFECT };
constexpr BattleAnimState ENEMY_RECEIVED_REGEN[] = { TARGET, END_EFFECT };
constexpr BattleAnimState ENEMY_COUNTER_ATTACK[] = { BEFORE_CLEAN_UP, SUBJECT, BULLET, TARGET, END_EFFECT };
constexpr BattleAnimState LEADER_ONLY[] = { BEFORE_CLEAN_UP, CUT_IN_SPECIAL, SWITCH_LEADER, SUBJECT, END_EFFECT };
constexpr BattleAnimState BULLET_AND_TARGET[] = { BEFORE_CLEAN_UP, CUT_IN_SPECIAL, SWITCH_SUBJECT, SUBJECT, BULLET,
    TARGET, DEAD_ANIM, END_EFFECT };
constexpr BattleAnimState BULLET_AND_TARGET_SEQUENTIAL[] = { BEFORE_CLEAN_UP, SWITCH_SUBJECT, SUBJECT, BULLET, TARGET,
    DEAD_ANIM, END_EFFECT };
// SUBJECT waits until the target and a possible death are over, and follows SWITCH_LEADER instead
// of SWITCH_SUBJECT.
constexpr BattleAnimState BULLET_AND_TARGET_AND_SUBJECT[] = { BEFORE_CLEAN_UP, CUT_IN_SPECIAL, SWITCH_SUBJECT, BULLET,
    TARGET, DEAD_ANIM, SWITCH_LEADER, SUBJECT, END_EFFECT };
// Despite the name there is no BULLET or TARGET step here; DEAD_ANIM follows directly on JUMP.
constexpr BattleAnimState JUMP_AND_BULLET_AND_TARGET[] = { BEFORE_CLEAN_UP, CUT_IN_SPECIAL, SWITCH_SUBJECT, SUBJECT,
    JUMP, DEAD_ANIM, END_EFFECT };
constexpr BattleAnimState STAGE_CHANGE[] = { BEFORE_CLEAN_UP, CUT_IN_SPECIAL, SWITCH_SUBJECT, SUBJECT, END_EFFECT };
constexpr BattleAnimState POISON_DEAD[] = { BEFORE_CLEAN_UP, DEAD_ANIM, END_EFFECT };

template <class Key>
struct Choice {
    Key key;
    Steps steps;
};

// Consulted only for actions outside the range tested in stepsOf; a row for an action inside it
// would have no effect.
constexpr Choice<BattleActionType> BY_ACTION[] = {
    { BattleActionType::MIRU_SUMMON, SUMMON },
    { BattleActionType::CUT_IN, CUT_IN_ANIMATION },
    { BattleActionType::MULTI_SKILL_CUT_IN, ENTIRE_SKILL_CUT_IN_ANIMATION },
    { BattleActionType::SKILL_FAILED, FAILURE },
    { BattleActionType::ENEMY_POISON_DEAD, POISON_DEAD },
    { BattleActionType::UNIT_TRANSFORMATION, TRANSFORMATION },
    { BattleActionType::ENEMY_RECEIVED_LIGHTNING_DAMAGE, ENEMY_RECEIVED_LIGHTNING_DAMAGE },
    { BattleActionType::ENEMY_RECEIVED_REGEN, ENEMY_RECEIVED_REGEN },
    { BattleActionType::ENEMY_COUNTER_ATTACK, ENEMY_COUNTER_ATTACK },
};

// NONE has a row of its own and plays the cut-in, whereas an effect without a row yields an empty
// list. JUMP_STAGE gets the enemy's list whoever acts.
constexpr Choice<SkillEffectType> BY_EFFECT[] = {
    { SkillEffectType::ATTACK_SEQUENTIAL, ATTACK },
    { SkillEffectType::ATTACK, ATTACK },
    { SkillEffectType::OVERLAY, ATTACK },
    { SkillEffectType::JUMP_ATTACK, JUMP_ATTACK },
    { SkillEffectType::CHARGE_AND_JUMP_ATTACK, JUMP_ATTACK },
    { SkillEffectType::JUMP_STAGE, ENEMY_JUMP_STAGE },
    { SkillEffectType::ATTACK_BARRAGE, ATTACK_BARRAGE },
    { SkillEffectType::ABSORPTION, ABSORPTION },
    { SkillEffectType::SWAP_LEADER_ONLY, SWAP_LEADER_ONLY },
    { SkillEffectType::UNIT_ONLY, UNIT_ONLY },
    { SkillEffectType::NONE_EFFECT, NO_EFFECT },
    { SkillEffectType::STAGE_INSERTION, STAGE_CHANGE },
    { SkillEffectType::STAGE_INSERTION_SILENT, STAGE_CHANGE },
    { SkillEffectType::ENEMY_SKILL, ENEMY_SKILL },
    { SkillEffectType::ENEMY_SKILL_OVERLAY, ENEMY_SKILL },
    { SkillEffectType::ENEMY_SKILL_ON_UNIT, ENEMY_SKILL },
    { SkillEffectType::MODE_CHANGE_CUT_IN, ENEMY_SKILL },
    { SkillEffectType::MODE_CHANGE_STAY, ENEMY_SKILL },
    { SkillEffectType::MODE_CHANGE_SWITCH, ENEMY_SKILL },
    { SkillEffectType::FIELD, UNIT_FIELD },
    { SkillEffectType::GENERATE_AF, GENERATE_AF },
    { SkillEffectType::LEADER_ONLY, LEADER_ONLY },
    { SkillEffectType::BULLET_AND_TARGET, BULLET_AND_TARGET },
    { SkillEffectType::BULLET_AND_TARGET_CRITICAL, BULLET_AND_TARGET },
    { SkillEffectType::BULLET_AND_TARGET_SEQUENTIAL, BULLET_AND_TARGET_SEQUENTIAL },
    { SkillEffectType::BULLET_AND_TARGET_AND_SUBJECT, BULLET_AND_TARGET_AND_SUBJECT },
    { SkillEffectType::JUMP_AND_BULLET_AND_TARGET, JUMP_AND_BULLET_AND_TARGET },
    { SkillEffectType::CHARGE_AND_BULLET_AND_TARGET, BULLET_AND_TARGET },
    { SkillEffectType::NONE, CUT_IN_ANIMATION },
};

// Where an enemy acts otherwise than a unit.
constexpr Choice<SkillEffectType> BY_ENEMY_EFFECT[] = {
    { SkillEffectType::JUMP_ATTACK, ENEMY_JUMP },
    { SkillEffectType::CHARGE_AND_JUMP_ATTACK, ENEMY_JUMP },
    { SkillEffectType::FIELD, ENEMY_FIELD },
};

// The first matching row wins, so a second row with the same key would be ignored. Without a match
// or a given fallback the result is empty.
template <class Key, size_t COUNT>
Steps choose(const Choice<Key> (&choices)[COUNT], Key key, Steps fallback = {})
{
    for (const auto& choice : choices) {
        if (choice.key == key)
            return choice.steps;
    }
    return fallback;
}

Steps stepsOf(BattleActionType action, SkillEffectType effect, bool hasSubjectEnemy)
{
    // Compares enumerators by value, so the order in which BattleActionType declares them decides
    // which table is used. A new type placed between these two is looked up by its effect, one
    // placed elsewhere by its action.
    if (action < BattleActionType::UNIT_NORMAL_ATTACK || action > BattleActionType::ENEMY_ATTACK)
        return choose(BY_ACTION, action);

    const Steps usual = choose(BY_EFFECT, effect);
    // The usual list is the fallback, so the enemy table holds just the exceptions: for an enemy,
    // JUMP_ATTACK becomes ENEMY_JUMP, while ATTACK has no row there and keeps its usual steps.
    return hasSubjectEnemy ? choose(BY_ENEMY_EFFECT, effect, usual) : usual;
}

}

std::string_view getName(BattleAnimState state)
{
    return STATE_NAMES[static_cast<size_t>(state)];
}

SkillEffectSequence::SkillEffectSequence(BattleActionType action, SkillEffectType effect, bool hasSubjectEnemy)
    : states(stepsOf(action, effect, hasSubjectEnemy))
{
}

BattleAnimState SkillEffectSequence::goNextState()
{
    // The last step is never dropped: NO_EFFECT shrinks to END_EFFECT on the first call and stays
    // so on further ones, so a caller has to recognise the end by itself. The test also keeps
    // subspan(1) away from an empty list, where it would be undefined.
    if (states.size() > 1)
        states = states.subspan(1);
    return getCurrentState();
}

}
