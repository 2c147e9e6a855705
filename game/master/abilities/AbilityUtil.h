/*
 * Names the kinds of ability effects and the units of their duration, and declares the conversions
 * from table text to both.
 */
#pragma once

#include <string_view>

namespace korvan {

// What one effect of an ability does.
enum class AbilityFunctionType {
    BUFF_MAX_HP = 1000,
    BUFF_ATTACK = 2000,
    BUFF_HEAL = 3000,
    SKILL_WAIT_DOWN = 4000,
    PROTECT_BLIND = 5000,
    EASE_POISON_DAMAGE = 6000,
    ELEMENT_DAMAGE_CUT = 7000,
    TRAP_DAMAGE_CUT = 8000,
    HEAL_SPHERE = 9000,
    BLOCK_ATTACK = 10000,
    CRITICAL_ATTACK = 11000,
    STRENGTH_SPHERE = 12000,
    TIME_REGEN = 13000,
    CHAIN_REGEN = 14000,
    CHAIN_GUARD = 15000,
    ENHANCE_WEAKNESS = 16000,
    ENHANCE_RESISTANCE = 17000,
    GET_EXTRA_SPHERE = 18000,
    EXTRA_RACE = 19000,
    CHANGE_SKILL = 20000,
    CHANGE_LEADER_SKILL = 21000,
    ADD_ARTIFACT_SLOT = 22000,
    SKILL_WAIT_UP_GUARD = 23000,
    // Stands for each spelling that the vocabulary lacks, so such an effect still loads but
    // matches no specific type.
    OTHER_FUNCTION = 23001,
};

// What the period of an ability's effect counts.
enum class AbilityPeriodType { ONE_SHOT, SECOND, ACTION, FOREVER, NONE };

namespace AbilityUtil {

// The match is exact, including case: "buff_heal" gives `BUFF_HEAL`, but "Buff_Heal" gives
// `OTHER_FUNCTION`.
AbilityFunctionType converttoAbilityFunctionType(std::string_view text);
AbilityPeriodType convertToPeriodType(std::string_view text);

}

}
