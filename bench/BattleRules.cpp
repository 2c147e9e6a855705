// A long battle without a screen.
#include "bench/Comparison.h"
#include "tests/support/Arena.h"
#include "tests/support/BattleLoop.h"

#include <fmt/format.h>

namespace {

using support::Arena;

constexpr int ROUNDS = 5;
constexpr float BATTLE_SECONDS = 180;

// Six units with skills and five leader skills, against an enemy that neither wins nor falls.
void startLongBattle(Arena& arena)
{
    Arena::List units;
    for (const char* element : { "Fire", "Water", "Forest", "Light", "Dark" }) {
        // The skill has to exist first, because the unit refers to it by the id that comes back.
        const std::string skill = arena.putSkill({ { "attack_normal", 3 }, { "heal_normal", 1 } }, "", 8);
        units.push_back(fmt::format(R"("element": "{}", "agility": 60, "skill_master_id": "{}")", element, skill));
    }
    // The enemy's HP lies just below the highest 32-bit int, 2,147,483,647.
    arena.start({ .units = units,
        .leaderSkills = { R"("type": "buff_attack", "value": 2.0)", R"("type": "regen", "value": 50.0)",
            R"("type": "buff_attack_ratably", "trigger_type": "combo", "sub_value_list": [1.5, 5, 20, 50])" },
        .supporterSkills = { R"("type": "buff_damage_cut", "value": 0.8)", R"("type": "heal_sphere", "value": 2.0)" },
        .abilities = { { "time_regen", 2 }, { "heal_sphere", 1 } },
        .enemies = { R"("max_hp": 2000000000, "attack": 300)" } });

    // Twenty buffs: five from each of three players, and five on the enemy.
    for (int player : { -1, 2, 3 }) {
        // The 999 seconds outlast the battle's 180, so the buffs don't run out on the way. The
        // last argument is true for players 2 and 3 only.
        for (const char* type :
            { "buff_attack", "buff_damage_cut", "buff_critical_damage", "buff_combo_value", "buff_combo_limit_value" })
            arena.buff({ type, 0.9f, "", {}, "second", 999 }, player, player > 0);
    }
    for (const char* type :
        { "debuff_poison", "debuff_attack", "debuff_defense", "debuff_damage_up", "debuff_decline" })
        arena.debuff({ type, 0.9f, "", {}, "second", 999 });
}

}

MEASUREMENT(BattleRules)
{
    Arena arena;
    // A start value far above the budget, so any round of use replaces it.
    double fastest = BATTLE_SECONDS;
    for (int round = 0; round < ROUNDS; ++round) {
        // Each round gets a fresh battle, set up before the clock starts.
        startLongBattle(arena);
        support::BattleLoop loop;
        fastest = std::min(fastest, bench::timeOf([&] { loop.play(BATTLE_SECONDS); }));
        // A battle that ended early would look fast. It has to reach 179 seconds, one less than
        // asked for, and to have played at least 500 entries.
        if (arena.state.getTotalPlayTime() < BATTLE_SECONDS - 1 || loop.played.size() < 500)
            throw std::runtime_error("the battle didn't run its course");
    }
    // 180 / 1000 is 0.18 seconds: a thousand times faster than the battle would take on screen.
    bench::limit("three minutes of battle: six units, twenty buffs", fastest, BATTLE_SECONDS / 1000);
}
