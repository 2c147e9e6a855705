// What saving a run costs the frame.
#include "bench/Comparison.h"
#include "engine/dispatch/Queue.h"
#include "game/battle/rules/buffs/BikeBuff.h"
#include "game/master/skills/SkillComponentMaster.h"
#include "tests/battle/rules/OfflineRun.h"
#include "tests/support/BattleLoop.h"

using namespace korvan;

MEASUREMENT(SavedRun)
{
    support::OfflineRun run;
    run.ownDeck({ "21", "90", "42", "1951", "9" });
    run.begin(run.record("30605", { "21", "27", "11" }));
    support::BattleLoop().play(2);
    for (int index = 0; index < 20; ++index) {
        support::Masters::put("skill_component",
            fmt::format(
                R"([{{ "id": "b{}", "type": "buff_attack", "period_type": "second", "skill_power_growth_master_id": "104", "can_duplicate": true }}])",
                index));
        run.state.addBuff(BikeBuff::createBikeBuffByUnit(
            index, SkillComponentMaster::get(fmt::format("b{}", index)), 1, index, true, false, false));
    }

    bench::limit(fmt::format("Saving a run with {} buffs, in the frame", run.state.getBuffs().size()),
        bench::fastestOf(50, [&] { run.state.save(); }), 0.0005);
    engine::serialQueue("App Data").sync([] {});
}
