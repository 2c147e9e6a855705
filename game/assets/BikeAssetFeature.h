#pragma once

#include <cstdint>

namespace korvan {

// The families of content that one run uses. Course, party and enemies switch theirs on, and each battle node then
// lists the files of those features only, so that a run downloads and loads no more than it can show.
class BikeAssetFeature {
public:
    enum Feature : int {
        TRAP_FIRE = 0,
        TRAP_WATER = 1,
        TRAP_FOREST = 2,
        TRAP_LIGHT = 3,
        TRAP_DARK = 4,
        TRAP_LASER = 5,
        TRAP_GRAVITY = 6,
        TRAP_PLUMECRASH = 7,
        TRAP_WHISKERTON = 8,
        TRAP_RUBBLE = 9,
        TRAP_MORROWGILD = 10,
        ITEM_INVINCIBLE = 11,
        ITEM_MAGNET = 12,
        ITEM_WING = 13,
        ITEM_MINI_WING = 14,
        ITEM_FEVER = 15,
        ITEM_SKILL_TURN = 16,
        SPHERE_CHANGE_FIRE = 17,
        SPHERE_CHANGE_WATER = 18,
        SPHERE_CHANGE_FOREST = 19,
        SPHERE_CHANGE_LIGHT = 20,
        SPHERE_CHANGE_DARK = 21,
        SPHERE_CHANGE_RAINBOW = 22,
        PULSAR_STEPS = 23,
        CHAIN_GUARD = 24,
        ENEMY_DEF_PLUS = 25,
        ENEMY_SHIELD = 26,
        ENEMY_STAGE_PARTS = 28,
        DEATH_TIMER = 29,
        POISON = 30,
        LIGHTNING = 31,
        ENEMY_REGEN = 32,
        ENEMY_COUNTER_ATTACK = 33,
        CHAIN_LOCK = 34,
        INTERRUPT_SKILL = 35,
        TREASURE_BOX = 36,
        LONG_DISTANCE = 37,
        COMBO = 38,
        BARRAGE = 39,
        TIME_LIMIT = 40,
        CRITICAL_ATTACK = 41,
        BLOCK_ATTACK = 42,
        DODGE = 43,
        OPTICAL_CAMOUFLAGE = 44,
        TRANSFORMATION = 45,
        JUMP_ATTACK = 46,
        RUB_MAGNET = 50,
        MULTIPLAYER = 51,
        FIELD_SKILL = 53,
        RAID = 54,
        GENERATE_AF = 55,
    };

    void enableFeature(Feature feature) { enabled |= range(feature, feature); }

    bool getFeatureAvailable(Feature feature) const { return enabled & range(feature, feature); }
    bool getTrapAvailable() const { return enabled & range(TRAP_FIRE, TRAP_MORROWGILD); }
    bool getItemAvailable() const { return enabled & range(ITEM_INVINCIBLE, ITEM_SKILL_TURN); }

private:
    static constexpr uint64_t range(Feature first, Feature last)
    {
        return (uint64_t(2) << last) - (uint64_t(1) << first);
    }

    uint64_t enabled = 0; // one bit a feature
};

}
