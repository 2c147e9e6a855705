// Whether the sample's skills do what players read of them.
#include "game/battle/rules/actions/BikeBattleAction.h"
#include "game/battle/rules/hits/hitRules.h"
#include "tests/battle/rules/OfflineRun.h"
#include "tests/support/BattleLoop.h"
#include "tests/support/FixedRun.h"

namespace {

using namespace korvan;
using support::FixedRun;

struct SampleSkills : testing::Test, support::OfflineRun {
    void begin(const FixedRun& run) { ASSERT_TRUE(OfflineRun::begin(run.makeRecord(nullptr))); }

    // What the party's HP changes by, from that share of its maximum.
    float playQueuedFrom(float share)
    {
        const float before = std::trunc(static_cast<float>(state.getMaxHp()) * share);
        state.setHp(before);
        while (loop.playNext())
            ;
        return state.getHp() - before;
    }

    support::BattleLoop loop;
};

TEST_F(SampleSkills, ArtifactsThatHealDoSo)
{
    begin({ .artifacts = { "4", "6" } });
    for (const auto& artifact : state.getAfs()) {
        state.getActionQueue().pushSpSkillActionAf(artifact);
        EXPECT_GT(playQueuedFrom(0.5f), 0);
    }
}

TEST_F(SampleSkills, VesperHealsAtHalfHpOrLess)
{
    begin({ .units = { "21" }, .enemy = "10" });
    for (const auto& [share, heals] : { std::pair(0.5f, true), { 0.55f, false } }) {
        state.getActionQueue().pushSpSkillAction(state.getUnits().front());
        EXPECT_EQ(playQueuedFrom(share) > 0, heals) << share;
    }
}

TEST_F(SampleSkills, ThreeHitsInTenMissACamouflagedEnemy)
{
    begin({ .enemy = "29" });
    const auto attack = BikeBattleAction::createUnitNormalAttack(state.getUnits().front(), 0);
    int misses = 0;
    for (int hit = 0; hit < 1000; ++hit)
        misses += hitRules::drawMiss(*attack);
    EXPECT_NEAR(misses, 300, 50);
}

}
