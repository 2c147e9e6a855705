#pragma once

namespace korvan {

// What a queued action of the battle is. A saved run holds its number.
enum class BattleActionType {
    MIRU_SUMMON = 1,
    CUT_IN,
    MULTI_SKILL_CUT_IN,
    SKILL_FAILED,
    UNIT_NORMAL_ATTACK,
    UNIT_SKILL_ATTACK,
    AF_SKILL,
    ENEMY_ATTACK,
    ENEMY_POISON_DEAD,
    UNIT_TRANSFORMATION,
    ENEMY_RECEIVED_LIGHTNING_DAMAGE,
    ENEMY_RECEIVED_REGEN,
    ENEMY_COUNTER_ATTACK,
};

}
