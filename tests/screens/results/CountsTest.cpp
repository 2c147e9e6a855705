/*
 * Checks the arithmetic behind the result screens without opening one: an experience count, a
 * rolling number, the bonuses of a run and the damage ranks. Both counters are driven as an
 * animation would drive them, step by step until they report the end, and the steps they return
 * must add up to the whole gain.
 */
#include "game/battle/rules/formulas/RunBonuses.h"
#include "game/battle/rules/formulas/damageRank.h"
#include "game/screens/results/shared/ExperienceCount.h"
#include "game/screens/results/shared/RollingNumber.h"

#include <gtest/gtest.h>

using namespace korvan;

namespace {

// Levels 1 to 3 need 100, 200 and 300; the fourth is the last.
int needed(int level)
{
    // Zero means that no further level follows.
    return level < 4 ? level * 100 : 0;
}

}

TEST(ExperienceCount, StopsAtEachLevelAndAtItsGoal)
{
    // From level 1 with 40 to level 3 with 10 it takes 60, then 200, then 10: 270 and two
    // level-ups. A goal behind the start counts as reached.
    const struct {
        ExperienceCount::Place from;
        ExperienceCount::Place goal;
        int levelUps;
        int distance;
    } ways[] = {
        { { 1, 40 }, { 1, 90 }, 0, 50 },
        { { 1, 40 }, { 3, 10 }, 2, 270 },
        { { 2, 0 }, { 3, 0 }, 1, 200 },
        { { 3, 299 }, { 4, 0 }, 1, 1 },
        { { 4, 0 }, { 4, 0 }, 0, 0 },
        { { 2, 50 }, { 1, 0 }, 0, 0 },
    };
    for (const auto& way : ways) {
        SCOPED_TRACE(way.from.level * 1000 + way.from.experience);
        ExperienceCount count(way.from, way.goal, needed);
        EXPECT_EQ(count.getDistance(), way.distance);
        int levelUps = 0;
        double taken = 0;
        for (int steps = 0; !count.isFinished() && steps < 1000; ++steps) {
            taken += count.advance(7);
            EXPECT_LE(count.getPercent(), 100);
            // The count stops at a full bar until the next level is started.
            if (count.isLevelFull()) {
                count.startNextLevel();
                ++levelUps;
            }
        }
        EXPECT_TRUE(count.isFinished());
        EXPECT_EQ(levelUps, way.levelUps);
        EXPECT_DOUBLE_EQ(taken, way.distance);
    }
}

TEST(ExperienceCount, HasAFullBarWhereNothingMoreIsNeeded)
{
    EXPECT_EQ(ExperienceCount({ 4, 0 }, { 4, 0 }, needed).getPercent(), 100);
}

TEST(RollingNumber, TellsExactlyWhatItHasGained)
{
    for (const auto pace : { RollingNumber::Pace::Even, RollingNumber::Pace::Whole }) {
        for (const int target : { 0, 1, 5, 59, 1234, 99'999'999 }) {
            RollingNumber number(target, pace);
            int gained = 0;
            // Two seconds of frames must be enough for the largest target too.
            for (int frame = 0; frame < 120 && !number.isAtTarget(); ++frame)
                gained += number.advance(1 / 60.0f);
            EXPECT_TRUE(number.isAtTarget()) << target;
            EXPECT_EQ(gained, target);
        }
    }
}

TEST(RunBonuses, AddAStreakToAPass)
{
    // Fractions are dropped here: 15 percent of 250 is 37.5 and gives 37.
    EXPECT_EQ(RunBonuses{ .sc1Percent = 15 }.getBonusSc1(250), 37);
    EXPECT_EQ(RunBonuses{ .unitExperienceWeight = 1.5f }.withUnitBonus(1000), 1500);
    EXPECT_EQ(RunBonuses{ .unitExperienceWeight = 1.2f }.withUnitBonus(1000), 1200);
    EXPECT_EQ(RunBonuses{ .unitExperiencePercent = 10 }.withUnitBonus(999), 1098);
    // Percent and weight add up: 101 * 1.6 is 161.6, while multiplying them would give about 166.
    EXPECT_EQ((RunBonuses{ .userExperiencePercent = 10, .userExperienceWeight = 1.5f }.withUserBonus(101)), 162);
}

TEST(DamageRank, IsSharedByEqualPlayers)
{
    // Two players share rank 1 with 900, so the one with 500 is third.
    std::vector<std::shared_ptr<MultiResultScoreParams>> scores;
    for (const int damage : { 900, 500, 900 })
        scores.push_back(std::make_shared<MultiResultScoreParams>(
            MultiResultScoreParams{ .playerNr = static_cast<int>(scores.size()) + 1, .totalDamage = damage }));
    const int ranks[] = { 4, 1, 3, 1 }; // nobody has the number 0
    for (int playerNr = 0; playerNr < 4; ++playerNr)
        EXPECT_EQ(getTotalDamageRank(scores, playerNr), ranks[playerNr]) << playerNr;
}
