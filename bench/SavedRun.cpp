// What saving a run costs the frame.
#include "bench/Comparison.h"
#include "engine/dispatch/Queue.h"
#include "game/battle/rules/buffs/BikeBuff.h"
#include "game/master/skills/SkillComponentMaster.h"
#include "tests/battle/rules/OfflineRun.h"
#include "tests/support/BattleLoop.h"

using namespace korvan;

namespace {

// Of different kinds, so that none replaces another.
constexpr const char* BUFFS[] = { "buff_attack", "buff_heal", "buff_agility", "buff_damage_cut", "buff_attack_ratably",
    "buff_agility_fever", "buff_heal_over_max_hp", "buff_combo_value", "buff_combo_limit_value", "buff_chain_up_value",
    "buff_critical_ratio", "buff_critical_damage", "buff_normal_attack_speed", "buff_skill_recharge",
    "buff_tripleattack" };
// These go to the enemy, the ones above to the run.
constexpr const char* DEBUFFS[] = { "debuff_poison", "debuff_slow", "debuff_attack", "debuff_defense",
    "debuff_damage_up" };

// Stores a skill component whose id and type are both the given name, then looks it up by that
// name to make the buff. The row has to be put before the lookup.
std::shared_ptr<BikeBuff> makeBuff(const char* type)
{
    support::Masters::put("skill_component",
        fmt::format(
            R"([{{ "id": "{0}", "type": "{0}", "period_type": "second", "skill_power_growth_master_id": "104" }}])",
            type));
    return BikeBuff::createBikeBuffByUnit(0, SkillComponentMaster::get(type), 1, -1, false, true, false);
}

}

MEASUREMENT(SavedRun)
{
    support::OfflineRun run;
    run.ownDeck({ "21", "90", "42", "1951", "9" });
    run.begin(run.record("30605", { "11", "27", "11" }));
    support::BattleLoop().play(2);
    // Asked for after the battle has played, so the debuffs land on the enemy that the run has by
    // then.
    const auto enemy = run.state.getCurrentEnemy();
    for (const char* type : BUFFS)
        run.state.addBuff(makeBuff(type));
    for (const char* type : DEBUFFS)
        enemy->addBuff(makeBuff(type));

    // Counted from the state rather than from the two lists, so the title gives the number really
    // held at the time of saving.
    const size_t buffs = run.state.getBuffs().size() + enemy->getBuffs().size();
    bench::limit(fmt::format("Saving a run with {} buffs, in the frame", buffs),
        bench::fastestOf(50, [&] { run.state.save(); }), 0.0005);
    // An empty task on a serial queue returns after the tasks queued before it, so earlier work on
    // this queue is done before the run is destroyed.
    engine::serialQueue("App Data").sync([] {});
}
