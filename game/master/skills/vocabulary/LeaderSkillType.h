#pragma once

namespace korvan {

// What one effect of a leader skill does. The pairs from 7000 on stand only in single-effect rows.
enum class LeaderSkillType {
    BUFF_ATTACK = 1000,
    BUFF_ATTACK_RATABLY = 1001,
    BUFF_DAMAGE_CUT = 2000,
    BUFF_MAX_HP = 3000,
    BUFF_MAX_HP_FIX = 3001,
    BUFF_HEAL = 4000,
    LAST_LEAF = 5000,
    REGEN = 5001,
    HEAL_SPHERE = 5002,
    COUNTER_ATTACK = 5003,
    INVINCIBLE = 5004,
    CHANGE_CHAIN_LIMIT = 5005,
    CHANGE_BGM = 6000,
    CHANGE_VOICE = 6001,
    BUFF_ATTACK_AND_HEAL = 7000,
    BUFF_ATTACK_AND_MAX_HP = 7001,
    BUFF_HEAL_AND_MAX_HP = 7002,
    BUFF_ATTACK_AND_BUFF_DAMAGE_CUT = 7003,
    UNKNOWN = 99999,
};

}
