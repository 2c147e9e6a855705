/*
 * Holds nothing but compile-time constants, so that parts which must keep step name the same
 * duration instead of each repeating a number.
 */
#pragma once

namespace korvan {

// The durations, in seconds, that the parts of a battle's presentation agree on.
struct BikeBattleAnimation {
    // Played one after the other, in, pause and out take 0.2 + 0.5 + 0.3 = 1 second.
    static constexpr float ATTACK_UNIT_IN_DURATION = 0.2f;
    static constexpr float ATTACK_UNIT_PAUSE_DURATION = 0.5f;
    static constexpr float ATTACK_UNIT_OUT_DURATION = 0.3f;
    static constexpr float ATTACK_ENEMY_MOVE_DURATION = 0.3f;
    static constexpr float ATTACK_ENEMY_FADE_OUT_DURATION = 0.3f;
    static constexpr float ATTACK_ENEMY_FADE_IN_DURATION = 0.1f;
    // In, pause and out take 0.3 + 0.3 + 0.5 = 1.1 seconds in a row.
    static constexpr float ATTACK_ENEMY_EFFECT_IN_DURATION = 0.3f;
    static constexpr float ATTACK_ENEMY_EFFECT_PAUSE_DURATION = 0.3f;
    static constexpr float ATTACK_ENEMY_EFFECT_OUT_DURATION = 0.5f;
    static constexpr float DAMAGE_EFFECT_GAUGE_INTERVAL_DURATION = 0.5f;
    static constexpr float DAMAGE_BLINK_DURATION = 0.5f;
    static constexpr float ENEMY_DAMAGE_BLINK_DURATION = 0.5f;
    static constexpr float ENEMY_DEAD_DURATION = 1;
    static constexpr float HUD_FADE_IN_DURATION = 0.3f;
    static constexpr float ENERGY_MOVE_DURATION = 0.5f;
    static constexpr float ENERGY_UPDATE_ACTION_BAR_DURATION = 0.3f;
    static constexpr float BATTLE_INTERVAL_DURATION = 0;
    static constexpr float WIN_SPEECH_INTERVAL_DURATION = 4.5f;
    static constexpr float TARGET_EFFECT_DURATION = 0.42f;
};

}
