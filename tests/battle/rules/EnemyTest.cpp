// An enemy's clock, its phases and what it carries.
#include "game/battle/rules/BikeQuest.h"
#include "game/battle/rules/actions/BikeBattleAction.h"
#include "game/master/enemies/EnhanceEnemyMaster.h"
#include "game/master/events/rankings/RankingEnemyMaster.h"
#include "tests/battle/rules/ArenaTest.h"

namespace {

using namespace korvan;
using testing::ElementsAre;
using testing::IsEmpty;

struct Enemies : ArenaTest {
    // Ticks until its action is queued, or 0 when it never is.
    int ticksUntilItActs()
    {
        // Counting starts at 1, which leaves 0 free for never. The queue must be empty beforehand,
        // since an action left in it would end the count on the first tick.
        for (int ticks = 1; ticks < 30; ++ticks) {
            state.updateEnemyActionCount();
            if (state.getActionQueue().hasAnyEnemyAction())
                return ticks;
        }
        return 0;
    }

    // The queue is emptied before the next skill is chosen, so that ticksUntilItActs can measure
    // the new wait from its start.
    void finishItsAction()
    {
        state.getActionQueue().clearAllEnemyActions();
        enemy()->updateEnemySkill(state.getTimeLimit(), state.getTotalPlayLimitTime(), false);
    }

    float valueOfItsSkill() const { return enemy()->getCurrentSkill()->getValue(); }
};

TEST_F(Enemies, WaitByTheirSkillSlowsDelaysAndHaste)
{
    start();
    EXPECT_EQ(ticksUntilItActs(), 5);

    // Delay and haste are worked into the wait when a skill is chosen, so they must be there
    // before finishItsAction. Together they turn the 5 into 10. The slow comes later and still
    // counts, because it halves the ticks: 10 / 0.5 = 20.
    debuff({ "debuff_delay", 2.5 });
    enemyBuff({ "haste", 0.5 });
    finishItsAction();
    EXPECT_EQ(enemy()->getChangedWait(), 10);
    debuff({ "debuff_slow", 0.5 });
    EXPECT_EQ(ticksUntilItActs(), 20);

    enemy()->removeAllBuff();
    finishItsAction();
    EXPECT_FALSE(enemy()->getIsWaitChanged());
    state.setEnemyWaitCountOnRetry(10);
    EXPECT_EQ(ticksUntilItActs(), 14);
}

TEST_F(Enemies, AFirstStrikeStopsTheClocksAndOnlyItIgnoresTheCountDown)
{
    start({ .enemies = { flow(R"("first_strike": [{ "components": [{ $1 }] }],
        "main": [{ "hp_threshold": 100, "groups": [{ "components": [{ $2 }] }] }])",
                { { "attack_normal", 1 }, { "attack_normal", 2 } }) },
        .quest = R"("time_limit": 70)" });
    // Two seconds pass without moving the play time while the first strike is pending, so the 70
    // seconds still show one full minute.
    pass(2, false);
    EXPECT_EQ(state.getTotalPlayLimitTime(), 0);
    EXPECT_EQ(state.getTotalRemainMinutes(), 1);

    // This leaves 9.5 seconds. The first strike is still queued, but the main skill of value 2 no
    // longer is. A quarter of a second later 9.25 reads as 9 x 100 + 25, and past the end the
    // clock stays at 0.
    state.setTotalPlayLimitTime(60.5);
    EXPECT_EQ(ticksUntilItActs(), 1);
    finishItsAction();
    EXPECT_EQ(valueOfItsSkill(), 2);
    EXPECT_EQ(ticksUntilItActs(), 0);

    pass(0.25);
    EXPECT_EQ(state.getTotalRemainSeconds() * 100 + state.getTotalRemainCentiSeconds(), 925);
    pass(10);
    EXPECT_EQ(state.getTotalRemainSeconds() + state.getTotalRemainCentiSeconds(), 0);
}

TEST_F(Enemies, AThresholdInterruptsEvenFromWithinAPoisonTick)
{
    start({ .enemies = { flow(R"("main": [{ "hp_threshold": 100, "groups": [{ "components": [{ $1 }] }] },
        { "hp_threshold": 50, "groups": [{ "components": [{ $2, "is_interrupt": true }] }] }])",
                { { "attack_normal", 1 }, { "attack_normal", 2 } }) } });
    ticksUntilItActs();
    const auto poison = debuff({ "debuff_poison", 50000 });
    debuff({ "debuff_slow", 0.5 });

    // The tick takes 50000 of 100000 and so reaches the threshold of 50 while the buffs are being
    // worked through. The interrupt changes the skill and removes the slow in that same pass.
    enemy()->updateBuffBySecond();
    EXPECT_EQ(valueOfItsSkill(), 2);
    EXPECT_THAT(enemy()->getBuffs(), ElementsAre(poison));
    // An action was already queued before the interrupt. A count of 5 shows that it was thrown
    // out, as it would have given 1, and that the slow no longer stretches the wait to 10.
    EXPECT_EQ(ticksUntilItActs(), 5);
    EXPECT_TRUE(state.getActionQueue().getNextPlayableAction()->getIsInterrupt());

    // The second tick kills. The damage ends at the enemy's 100000 instead of growing with the
    // third, and the death is played before the waiting interrupt.
    pass(3);
    EXPECT_EQ(state.getTotalDamage(), 100000);
    EXPECT_EQ(state.getActionQueue().getNextPlayableAction()->getActionType(), BattleActionType::ENEMY_POISON_DEAD);
}

TEST_F(Enemies, OneWithoutASkillWaitsUntilItsFlowHasOne)
{
    start({ .enemies = { flow(R"("main": [{ "hp_threshold": 50, "groups": [{ "components": [{ $1 }] }] }])",
                { { "attack_normal", 1 } }) } });
    EXPECT_EQ(ticksUntilItActs(), 0);
    // This leaves 40 percent, below the only threshold. The count is one tick longer than the
    // usual 5, as no skill had been chosen beforehand.
    state.dealsDamageToEnemy(60000, false, 0);
    EXPECT_EQ(ticksUntilItActs(), 6);
}

TEST_F(Enemies, ComingCloseChangesTheFlowAndGoingAwayResumesTheSkill)
{
    const char* rows = R"("main": [{ "hp_threshold": 100, "groups": [{ "components": [{ $1 }] }] }])";
    // The text from flow begins with a quote. Cutting that off joins its key to the prefix, which
    // makes the flow the one for close range.
    start({ .enemies = { R"("max_distance": 500, "min_distance": 100, "initial_distance": 300, "close_)"
                + flow(rows, { { "attack_normal", 7 } }).substr(1) } });
    for (const auto& [distance, scale] :
        { std::pair(0.f, 1.f), { 50.f, 1.f }, { 260.f, 0.45f }, { 500.f, 0.15f }, { 900.f, 0.15f } })
        EXPECT_NEAR(enemy()->getScaleFromDistance(distance), scale, 1e-5) << distance;

    ticksUntilItActs();
    // The change also drops the action queued just before, otherwise the count below would be 1
    // and not 5.
    state.changeEnemySkillFlowToCloseMode();
    EXPECT_EQ(valueOfItsSkill(), 7);
    EXPECT_EQ(ticksUntilItActs(), 5);
    state.changeEnemySkillFlowToDistanceMode();
    EXPECT_EQ(valueOfItsSkill(), 1);
}

TEST_F(Enemies, ASpentSlowStaysUntilTheyHaveActed)
{
    start();
    debuff({ "debuff_poison", 1, FOR_FIRE });
    debuff({ "debuff_poison", 1, R"("target_element_list": [6])" });
    const auto slow = debuff(forSeconds(1, "debuff_slow", 0.5));
    // The slow has lost its effect after its one second, yet it stays listed, and as long as it
    // does no part may apply another. Of the two poisons bound to elements none is left.
    pass(3);
    EXPECT_FALSE(enemy()->isSlow());
    EXPECT_THAT(enemy()->getBuffs(), ElementsAre(slow));
    EXPECT_FALSE(state.canExecSlowByBikePartsSkill());

    enemy()->setActedAtLeastOnce(true);
    pass(1);
    EXPECT_THAT(enemy()->getBuffs(), IsEmpty());
    EXPECT_TRUE(state.canExecSlowByBikePartsSkill());
}

TEST_F(Enemies, AGrowingDefenceHandsItsBonusOnAndTicksInAPausedRaid)
{
    start({ .enemies = { R"("defense": 100)" } });
    // Each step adds half of the defence of 100. The first counts at once, 1000 - 150 = 850, and
    // the third is the last, 1000 - 250 = 750. The pause update has to tick these seconds as well.
    enemyBuff({ "def_plus", 0.5, RATE, { 3 } });
    for (int damage : { 850, 850, 800, 750, 750 }) {
        EXPECT_EQ(hit(), damage);
        state.updateBikeStateRaidPause(1.01f);
    }
    EXPECT_FALSE(enemy()->getApplyDefPlus());

    // The 150 gained before is kept, and the new 10 comes on top: 1000 - 260 = 740.
    enemyBuff({ "def_plus", 10, "", { 1 } });
    EXPECT_EQ(hit(), 740);
    enemy()->updateBuffBySecond();
    EXPECT_TRUE(enemy()->getApplyDefPlus());
}

TEST_F(Enemies, PhasesAreOneLifeAndPassTheirBuffsOn)
{
    start({ .phases = { R"("max_hp": 500)", R"("max_hp": 300)", R"("max_hp": 200)" } });
    const auto poison = debuff({ "debuff_poison", 1 });
    // The surplus of the blow is lost with the phase, and 300 + 200 of 1000 HP remain. The enemy
    // counts as alive as long as a phase is to come.
    state.dealsDamageToEnemy(9999, false, 0);
    EXPECT_TRUE(state.enemyIsAlive());
    EXPECT_EQ(state.getEnemyPhaseTotalHpScale(), 50);
    EXPECT_EQ(state.getActionQueue().getNextPlayableAction()->getActionType(), BattleActionType::ENEMY_POISON_DEAD);

    state.updateEnemyByHpPhase();
    EXPECT_THAT(enemy()->getBuffs(), ElementsAre(poison));
    state.dealsDamageToEnemy(199, true, 1);
    state.dealsDamageToEnemy(50, true, 7);
    state.dealsHealToEnemy(50, 3);
    state.dealsHealToEnemy(50, 7);
    state.dealsHealToEnemy(50, 2);
    EXPECT_EQ(enemy()->getHp(), 300);
    EXPECT_EQ(state.getQuest()->getHpPhaseEnemies().at(3)->getHp(), 0);

    // The last phase stood at 0 before its turn, yet it opens with a bar of 0.5, which is 1 of
    // 200, and one more point ends it. The total is shown as 1 although 1 of 1000 would be 0.1.
    state.updateEnemyByHpPhase();
    EXPECT_EQ(state.getEnemyPhaseTotalHpScale(), 1);
    EXPECT_FLOAT_EQ(state.calcEnemyHpBarValue(50), 2);
    EXPECT_FLOAT_EQ(state.calcEnemyHpBarValue(0), 0.5);
    state.dealsDamageToEnemy(1, false, 0);
    EXPECT_FALSE(state.enemyIsAlive());
}

TEST_F(Enemies, InARaidOwnHitsScoreAndADeathIsFinal)
{
    start({ .raidAttributes = { "" } });
    state.dealsDamageToEnemy(95, false, 0);
    // This damage is marked as another player's. It kills without adding to the score of 9 from
    // the own 95, and the heal after it cannot revive.
    state.dealsDamageToEnemy(INT_MAX, true, 0);
    EXPECT_EQ(state.getRaidScore(), 9);
    state.dealsHealToEnemy(10, 0);
    EXPECT_FALSE(state.enemyIsAlive());
    EXPECT_TRUE(state.getCanNotContinueMultiplay());

    state.setHp(0);
    EXPECT_TRUE(state.getActionQueue().getNextPlayableAction());
}

TEST_F(Enemies, OverridesRefillOnlyAnUnhurtOne)
{
    start({ .isMultiplay = true });
    EXPECT_EQ(enemy()->getHp(), 300000);
    EXPECT_EQ(BikeEnemy::createFromEnemyMasterId(enemy()->getEnemyMasterId())->getHp(), 100000);
    EXPECT_TRUE(BikeEnemy::createModeChangeEnemy(enemy()->getEnemyMasterId(), enemy())->getCurrentSkill());
    EXPECT_FALSE(BikeEnemy::createFromEnemyMasterId("nobody"));

    // At full health the enemy is refilled to its new maximum, here the 50 for multiplay and not
    // the 5. At 49 of 50 it counts as hurt, so the ranking row raises the maximum to 70 and leaves
    // HP alone.
    enemy()->overwriteParamsByEnhanceEnemyMaster(
        EnhanceEnemyMaster::get(put("enhance_enemy", R"("max_hp": 5, "multi_max_hp": 50)")), true);
    EXPECT_EQ(enemy()->getHp(), 50);
    EXPECT_TRUE(enemy()->getCurrentSkill()) << "a row without skills leaves it its own";
    enemy()->setHp(49);
    enemy()->overwriteParamsByRankingEnemyMaster(
        RankingEnemyMaster::get(put("ranking_enemy", R"("max_hp": 70, "attack": 7)")));
    EXPECT_THAT((std::array{ enemy()->getHp(), enemy()->getMaxHp(), enemy()->getAttack() }), ElementsAre(49, 70, 7));
}

TEST_F(Enemies, ASavedOneKeepsWholeSecondsAndOutlivesALostSkill)
{
    start();
    enemy()->setHp(77);
    // The fraction of the wait is lost in the saved state, so 4.7 comes back as 4.
    enemy()->setWait(4.7f);
    debuff({ "debuff_slow", 0.5 });
    const JsonPtr saved = enemy()->saveStateToJson();

    const auto restored = BikeEnemy::createFromEnemyMasterId(enemy()->getEnemyMasterId());
    restored->restoreSavedState(saved.get());
    EXPECT_EQ(restored->getWait(), 4);
    EXPECT_EQ(json::dump(restored->saveStateToJson()), json::dump(saved));

    // With an unknown id the restored enemy falls back on a skill of its own instead of having
    // none.
    json::set(saved, "currentSkillMasterId", "gone");
    restored->restoreSavedState(saved.get());
    EXPECT_EQ(restored->getCurrentSkill()->getId(), enemy()->getCurrentSkill()->getId());
}

}
