// The enemy's attacks and skills.
#include "game/battle/hud/BikeBackgroundEffectLayer.h"
#include "game/battle/hud/BikeEnemyLayer.h"
#include "game/battle/hud/BikeFieldEffectLayer.h"
#include "game/battle/rules/actions/BikeBattleAction.h"
#include "game/battle/rules/buffs/BikeFieldBuff.h"
#include "game/battle/rules/buffs/BikeSkillLockBuff.h"
#include "game/battle/rules/hits/hitRules.h"
#include "game/master/enemies/EnemySkillMaster.h"
#include "tests/battle/actions/enemyTurn.h"

using namespace actionCases;
using namespace korvan;
using enum EnemySkillType;

namespace {

// These runs stand above CASES because objects at namespace scope in one file are initialised from
// top to bottom, and the table copies them into its rows. Fields that aren't named here keep the
// defaults of FixedRun.
const support::FixedRun FAR_BOSS{ .enemy = "10" };
const support::FixedRun RAID{ .enemy = Fight::STURDY_ENEMY, .isRaid = true };
// The party must outlive the critical hit. HP stops at 0, so a hit larger than what is left would
// lower HP by less than the damage that expectHitBy calculates, and the comparison would fail.
const support::FixedRun SURVIVABLE_CRITICAL{ .enemy = "9" };
const support::FixedRun WITH_A_BLOCKER{ .units = { "1", "90" }, .enemy = Fight::STURDY_ENEMY, .ability = "7001" };
const support::FixedRun FAR_BOSS_AND_A_BLOCKER{ .units = { "1", "90" }, .enemy = "10", .ability = "7001" };

// Only the members of a JSON row, without its braces, since enemySkillBuff takes them in this
// form.
constexpr char COUNTER[] = R"("type": "counter_attack", "buff_type": "buff", "value_type": "rate", "value": 1)";

// The id is captured by value: the row keeps the function long after the string made from the
// literal is gone, so a reference would dangle.
std::function<void(Fight&)> uses(const std::string& skillId)
{
    return [skillId](Fight& fight) { queueEnemySkill(fight, skillId); };
}

std::function<void(Fight&)> usesWhenHurt(const std::string& skillId)
{
    return [skillId](Fight& fight) {
        // Multiplying before dividing matters, as 6 / 10 alone is 0 in integers. With a maximum of
        // 1000 the enemy starts at 600, and the 15% of EnemyHeal brings it to 750, still below the
        // maximum. damageDealt counts from after `queue`, so this drop isn't taken for damage.
        fight.enemy()->setHp(fight.enemy()->getMaxHp() * 6 / 10);
        queueEnemySkill(fight, skillId);
    };
}

// Seeds the battle so that its next draw is a block.
void willBlock(Fight& fight)
{
    // Tries the seeds from 1 upwards until one gives a block. If 1 and 2 don't and 3 does, the
    // loop ends with 3. It gives up at 1000, and then the case fails at its own expectation.
    uint32_t seed = 0;
    do
        fight.state.fixRandomSeed(++seed);
    while (seed < 1000 && !hitRules::drawBlocker(*BikeBattleAction::createEnemyAttack(fight.enemy())));
    // The trial draw has already moved the generator on, so the same seed is set again to make the
    // battle repeat that draw.
    fight.state.fixRandomSeed(seed);
}

std::function<void(Fight&)> isBlockedUsing(const std::string& skillId)
{
    return [skillId](Fight& fight) {
        queueEnemySkill(fight, skillId);
        // Seeding comes last, so that no draw made while queueing can use up the one that blocks.
        willBlock(fight);
    };
}

void counters(Fight& fight)
{
    // The counter is queued directly, so no hit by the party is needed to set it off and the HP
    // lost comes from the counter alone.
    fight.enemy()->addBuff(fight.enemySkillBuff(COUNTER));
    fight.queue().pushEnemyCounterAttack(fight.enemy());
}

void expectTurnOver(Fight& fight)
{
    // A finished turn leaves a short wait and a filled soul gauge. EnemyCounter checks the
    // opposite, a wait above 100, because a counter must not use up the turn.
    EXPECT_LT(fight.enemy()->getWait(), 10) << "it hasn't taken its next skill";
    EXPECT_GE(fight.state.getSoulGaugeCount(), 10);
}

std::function<void(Fight&)> expectHitBy(const std::string& skillId, bool isCritical = false)
{
    return [=](Fight& fight) {
        // The expected damage is no fixed number but is calculated by the battle's own rule after
        // the action, so the rows of the masters can change without breaking the cases. A loss is
        // a negative gain: damage of 40 must show as -40.
        const int damage = fight.state.calcEnemyAttackDamageAndUpdate(fight.enemy(), EnemySkillMaster::get(skillId), 0,
            false, false, isCritical, false, SkillValueType::UNKNOWN, 0);
        EXPECT_GT(damage, 0);
        EXPECT_EQ(fight.hpGained(), -damage);
        EXPECT_TRUE(fight.state.getDamageRecieved());
        expectTurnOver(fight);
    };
}

// Shared by the miss and the block: the party keeps its HP, yet the enemy's turn is spent as after
// a hit.
void expectUnhurt(Fight& fight)
{
    EXPECT_EQ(fight.hpGained(), 0);
    EXPECT_FALSE(fight.state.getDamageRecieved());
    expectTurnOver(fight);
}

void expectRoadInserted(Fight& fight)
{
    EXPECT_TRUE(fight.state.getIsEnemySkillStageParts());
    expectTurnOver(fight);
}

// Nothing refers to CASES by name; constructing it appends the rows to Cases::all(). That list is
// a static inside a function, so it exists whichever file is initialised first, but the order of
// the files in it isn't fixed. A row without `run` meets STURDY_ENEMY.
const Cases CASES{
    { .name = "EnemyAttack",
        .queue = uses("1"),
        .expect = expectHitBy("1"),
        .pictureTimes = { 0.3f, 0.7f, 0.93f, 1.05f, 1.25f, 1.45f } },
    { .name = "EnemyAttackFromAfar",
        .queue = uses("1"),
        .expect = expectHitBy("1"),
        .run = FAR_BOSS,
        .pictureTimes = { 0.6f, 1, 1.25f, 1.55f, 1.62f, 1.8f } },
    { .name = "EnemyCritical",
        .queue =
            [](Fight& fight) {
                // The buff has to be on the enemy before its skill is queued, and expectHitBy gets
                // `true` so that it calculates a critical hit as well.
                fight.enemy()->addBuff(
                    fight.enemySkillBuff(R"("type": "critical_ratio_up", "buff_type": "buff", "value": 1)"));
                queueEnemySkill(fight, "2");
            },
        .expect = expectHitBy("2", true),
        .run = SURVIVABLE_CRITICAL },
    { .name = "EnemyMiss",
        .queue =
            [](Fight& fight) {
                fight.enemy()->addBuff(fight.enemySkillBuff(R"("type": "blind", "buff_type": "debuff", "value": 100)"));
                queueEnemySkill(fight, "1");
            },
        .expect = expectUnhurt },
    { .name = "EnemyBlocked",
        .queue = isBlockedUsing("1"),
        .expect = expectUnhurt,
        .run = WITH_A_BLOCKER,
        .pictureTimes = { 1.1f, 1.5f } },
    { .name = "EnemyInterrupt",
        .queue =
            [](Fight& fight) {
                // The skill is only given, not queued, because the interruption is what must play
                // it. It still counts as the enemy's turn.
                giveEnemySkill(fight, "4");
                fight.queue().pushEnemyInterruption(fight.enemy());
            },
        .expect =
            [](Fight& fight) {
                EXPECT_TRUE(fight.enemy()->haveBuff(DEF_PLUS));
                expectTurnOver(fight);
            },
        .pictureTimes = { 0.25f, 1.2f } },
    { .name = "EnemyCounter",
        .queue = counters,
        .expect =
            [](Fight& fight) {
                EXPECT_LT(fight.hpGained(), 0);
                EXPECT_GT(fight.enemy()->getWait(), 100) << "a counter attack isn't its turn";
            },
        .pictureTimes = { 0.25f, 0.72f, 1 } },
    { .name = "EnemyCounterBlocked",
        .queue =
            [](Fight& fight) {
                counters(fight);
                willBlock(fight);
            },
        .expect = [](Fight& fight) { EXPECT_EQ(fight.hpGained(), 0); },
        .run = WITH_A_BLOCKER },
    { .name = "EnemyOverlay",
        .queue = uses("3"),
        .expect = [](Fight& fight) { EXPECT_TRUE(fight.state.haveBuff(BLIND)); },
        .pictureTimes = { 1.15f, 2.5f } },
    { .name = "EnemySkillLock",
        .queue = uses("23"),
        .expect =
            [](Fight& fight) {
                // Stops here on an empty list, since front() below needs an element. The cast to a
                // reference throws if the buff is of another type.
                ASSERT_EQ(fight.state.getBuffs().size(), 1u);
                const auto& lock = dynamic_cast<BikeSkillLockBuff&>(*fight.state.getBuffs().front());
                EXPECT_EQ(lock.getUnitDeckPosIndexList(), (std::vector{ 0, 2 }));
            },
        .pictureTimes = { 2.4f } },
    { .name = "EnemyHpLimit",
        .queue = uses("25"),
        .expect = [](Fight& fight) { EXPECT_LT(fight.state.getLimitedMaxHp(), fight.state.getMaxHp()); },
        .pictureTimes = { 2.4f } },
    { .name = "EnemyDispel",
        .queue =
            [](Fight& fight) {
                // Each of these is set first, since a party without them would meet the
                // expectations even if the skill did nothing.
                fight.state.addBuff(fight.unitBuff("104"));
                fight.state.setMagnet(true);
                fight.state.setSphereSkillSubjectIndex(1);
                fight.state.setFixedSphereElement(Element::FIRE, 60);
                queueEnemySkill(fight, "7005");
            },
        .expect =
            [](Fight& fight) {
                EXPECT_TRUE(fight.state.getBuffs().empty());
                EXPECT_FALSE(fight.state.getMagnet());
                EXPECT_EQ(fight.state.getFixedSphereElement(), BikeState::NO_ELEMENT);
            } },
    { .name = "EnemyChainDown",
        .queue =
            [](Fight& fight) {
                // Starting from 5 tells a reduction to 2 apart from both a full reset and no
                // effect.
                fight.state.setChain(5);
                queueEnemySkill(fight, "7006");
            },
        .expect = [](Fight& fight) { EXPECT_EQ(fight.state.getChain(), 2); } },
    { .name = "EnemyHeal",
        .queue = usesWhenHurt("7"),
        .expect = [](Fight& fight) { EXPECT_EQ(fight.damageDealt(), -fight.enemy()->getMaxHp() * 15 / 100); },
        .pictureTimes = { 2.4f, 3.1f } },
    { .name = "EnemyRegen",
        .queue = usesWhenHurt("29"),
        .expect =
            [](Fight& fight) {
                EXPECT_TRUE(fight.enemy()->haveBuff(REGEN));
                // The first 80 HP are back by the time the action ends, while the buff itself
                // stays for later.
                EXPECT_EQ(fight.damageDealt(), -80);
            },
        .pictureTimes = { 3.5f } },
    { .name = "EnemyField",
        .queue = uses("27"),
        .expect =
            [](Fight& fight) {
                ASSERT_TRUE(fight.state.getFieldBuff());
                EXPECT_EQ(fight.state.getFieldBuff()->getSkillId(), "27");
            },
        .pictureTimes = { 1.25f, 2.1f, 3.3f } },
    { .name = "StageInsertion", .queue = uses("6"), .expect = expectRoadInserted, .pictureTimes = { 1.1f, 1.8f } },
    { .name = "StageInsertionSilent", .queue = uses("7003"), .expect = expectRoadInserted },
    { .name = "BossBeam",
        .queue = uses("30"),
        .expect = expectHitBy("30"),
        .run = FAR_BOSS,
        .pictureTimes = { 0.55f, 1.4f, 1.9f, 2.6f, 3.5f, 4.1f, 4.6f, 4.95f, 5.2f, 5.8f } },
    { .name = "BossBeamBlocked", .queue = isBlockedUsing("30"), .expect = expectUnhurt, .run = FAR_BOSS_AND_A_BLOCKER },
    { .name = "RaidBossBeam",
        .queue = uses("30"),
        .expect = expectHitBy("30"),
        .run = RAID,
        .pictureTimes = { 1.6f, 2.6f } },
    { .name = "BossRuin",
        .queue = uses("7002"),
        .expect =
            [](Fight& fight) {
                expectRoadInserted(fight);
                // The skill does two things at once, so the distance of the knock back is checked
                // on top of the inserted road.
                EXPECT_EQ(fight.state.getCurrentKnockBackDistance(), 30);
            },
        .run = FAR_BOSS,
        .pictureTimes = { 4.1f, 5, 5.4f, 5.8f, 6.6f } },
};

}
