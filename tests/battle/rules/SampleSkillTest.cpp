// Whether the sample's skills do what players read of them.
#include "game/battle/rules/actions/BikeBattleAction.h"
#include "game/battle/rules/formulas/skillPower.h"
#include "game/battle/rules/hits/hitRules.h"
#include "game/battle/rules/road/BikeBehavior.h"
#include "game/master/schema/enemies_rows.h"
#include "game/master/schema/skills_rows.h"
#include "game/master/skills/SkillMaster.h"
#include "tests/battle/rules/OfflineRun.h"
#include "tests/support/BattleLoop.h"
#include "tests/support/FixedRun.h"

#include <gmock/gmock.h>

#include <regex>

namespace {

using namespace korvan;
using support::FixedRun;

struct SampleSkills : testing::Test, support::OfflineRun {
    void begin(const FixedRun& run) { ASSERT_TRUE(OfflineRun::begin(run.makeRecord(nullptr))); }

    // What the party's HP changes by, from that share of its maximum.
    float playQueuedFrom(float share)
    {
        // Whole HP, rounded down so that an odd maximum still starts at or under the share: half
        // of 101 gives 50, not 50.5.
        const float before = std::trunc(static_cast<float>(state.getMaxHp()) * share);
        state.setHp(before);
        while (loop.playNext())
            ;
        return state.getHp() - before;
    }

    support::BattleLoop loop;
};

// Items last as long as they do on the road, whatever their skill's rows say.
float getSeconds(const SkillComponentMaster& component)
{
    const BikeBehavior ride;
    switch (component.getType()) {
    case SkillComponentType::ITEM_MAGNET: return ride.getMagnetTime();
    case SkillComponentType::ITEM_FLIGHT: return ride.getFlightTime();
    case SkillComponentType::ITEM_INVINCIBLE: return ride.getInvincibleTime();
    default: return static_cast<float>(powerOf(component, 1).getPeriod());
    }
}

TEST_F(SampleSkills, LastAsLongAsTheySay)
{
    int timed = 0;
    for (const auto& row : rows::Skill::all()) {
        const std::string description(row.description());
        std::smatch said;
        // The first number before " seconds" is the one taken, so a second duration in the same
        // text goes unchecked.
        if (!std::regex_search(description, said, std::regex("(\\d+) seconds")))
            continue;
        std::vector<float> seconds;
        for (const auto& component : SkillMaster::get(std::string(row.id()))->getSkillComponentMasterList())
            seconds.push_back(getSeconds(*component));
        // One matching component is enough, because a skill may join effects of different lengths.
        // The comparison is exact.
        EXPECT_THAT(seconds, testing::Contains(std::stof(said[1]))) << row.name() << ": " << description;
        ++timed;
    }
    // Without this the test would also pass if the pattern matched no description at all.
    EXPECT_GT(timed, 10);
}

TEST_F(SampleSkills, ArtifactsThatHealDoSo)
{
    begin({ .artifacts = { "4", "6" } });
    for (const auto& artifact : state.getAfs()) {
        state.getActionQueue().pushSpSkillActionAf(artifact);
        // HP is set back to half for each artifact, so the healing of one cannot pass for that of
        // the next.
        EXPECT_GT(playQueuedFrom(0.5f), 0);
    }
}

TEST_F(SampleSkills, VesperHealsAtHalfHpOrLess)
{
    begin({ .units = { "21" }, .enemy = "10" });
    // The shares lie on both sides of the limit. The skill is queued before the HP is set, so what
    // counts is the HP at the time it plays.
    for (const auto& [share, heals] : { std::pair(0.5f, true), { 0.55f, false } }) {
        state.getActionQueue().pushSpSkillAction(state.getUnits().front());
        EXPECT_EQ(playQueuedFrom(share) > 0, heals) << share;
    }
}

TEST_F(SampleSkills, DeathTimersTakeHp)
{
    for (const auto& row : rows::EnemySkill::all()) {
        if (row.type() == "death_timer")
            EXPECT_GT(row.value(), 0) << row.name();
    }
}

TEST_F(SampleSkills, ThreeHitsInTenMissACamouflagedEnemy)
{
    begin({ .enemy = "29" });
    const auto attack = BikeBattleAction::createUnitNormalAttack(state.getUnits().front(), 0);
    int misses = 0;
    // At three in ten, 1000 draws give 300 misses with a standard deviation of about 14.5. The
    // tolerance of 50 is over three deviations, wide enough for chance but too narrow for a rate
    // of two or four in ten.
    for (int hit = 0; hit < 1000; ++hit)
        misses += hitRules::drawMiss(*attack);
    EXPECT_NEAR(misses, 300, 50);
}

}
