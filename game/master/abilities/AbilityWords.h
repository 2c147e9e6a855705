/*
 * Pairs each spelling in the ability tables with its enum value, for `valueOf` and `textOf` to
 * search from the top. The arrays are inline constants, so all files that include them share one
 * copy.
 */
#pragma once

#include "game/master/Vocabulary.h"
#include "game/master/abilities/AbilityUtil.h"

// How the tables spell what abilities do.
namespace korvan::AbilityUtil {

// A new effect type needs a line here as well as its enum value. Without it the text reads as
// `OTHER_FUNCTION`, and code that asks for the type passes the effect by: an unlisted
// "add_artifact_slot" would give 0 slots. `OTHER_FUNCTION` itself has no spelling, so `textOf`
// answers with its fallback.
inline constexpr Word<AbilityFunctionType> FUNCTION_TYPES[] = {
    { "buff_max_hp", AbilityFunctionType::BUFF_MAX_HP },
    { "buff_attack", AbilityFunctionType::BUFF_ATTACK },
    { "buff_heal", AbilityFunctionType::BUFF_HEAL },
    { "skill_wait_down", AbilityFunctionType::SKILL_WAIT_DOWN },
    { "protect_blind", AbilityFunctionType::PROTECT_BLIND },
    { "ease_poison_damage", AbilityFunctionType::EASE_POISON_DAMAGE },
    { "element_damage_cut", AbilityFunctionType::ELEMENT_DAMAGE_CUT },
    { "trap_damage_cut", AbilityFunctionType::TRAP_DAMAGE_CUT },
    { "heal_sphere", AbilityFunctionType::HEAL_SPHERE },
    { "block_attack", AbilityFunctionType::BLOCK_ATTACK },
    { "critical_attack", AbilityFunctionType::CRITICAL_ATTACK },
    { "strength_sphere", AbilityFunctionType::STRENGTH_SPHERE },
    { "time_regen", AbilityFunctionType::TIME_REGEN },
    { "chain_regen", AbilityFunctionType::CHAIN_REGEN },
    { "chain_guard", AbilityFunctionType::CHAIN_GUARD },
    { "enhance_weakness", AbilityFunctionType::ENHANCE_WEAKNESS },
    { "enhance_resistance", AbilityFunctionType::ENHANCE_RESISTANCE },
    { "get_extra_sphere", AbilityFunctionType::GET_EXTRA_SPHERE },
    { "extra_race", AbilityFunctionType::EXTRA_RACE },
    { "change_skill", AbilityFunctionType::CHANGE_SKILL },
    { "change_leader_skill", AbilityFunctionType::CHANGE_LEADER_SKILL },
    { "add_artifact_slot", AbilityFunctionType::ADD_ARTIFACT_SLOT },
    { "skill_wait_up_guard", AbilityFunctionType::SKILL_WAIT_UP_GUARD },
};

// `NONE` is left out on purpose of the lookup: it is what an empty or unlisted text becomes.
inline constexpr Word<AbilityPeriodType> PERIOD_TYPES[] = {
    { "one_shot", AbilityPeriodType::ONE_SHOT },
    { "second", AbilityPeriodType::SECOND },
    { "action", AbilityPeriodType::ACTION },
    { "forever", AbilityPeriodType::FOREVER },
};

}
