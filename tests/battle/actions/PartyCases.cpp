// The party's attacks and skills, and the enemy's deaths.
#include "game/battle/actions/renderers.h"
#include "game/battle/hud/BikeEnemyLayer.h"
#include "game/battle/hud/BikeUnitLayer.h"
#include "game/battle/rules/actions/BikeBattleAction.h"
#include "game/battle/rules/party/BikeAf.h"
#include "game/battle/rules/state/SentReports.h"
#include "tests/battle/actions/ActionCases.h"
#include "tests/support/Masters.h"

using namespace actionCases;
using namespace korvan;

namespace {

using Effect = SkillComponentType;

// Large enough to take in whole any hit of these cases, so that the enemy's HP stays untouched and
// the shield is never used up.
constexpr char SHIELD[] = R"("type": "shield", "buff_type": "buff", "value": 99999, "sub_value_list": [99999])";
constexpr char BLINDNESS[] = R"("type": "blind", "buff_type": "debuff", "value": 100)";
const support::FixedRun RAID{ .enemy = Fight::STURDY_ENEMY, .isRaid = true, .raidBoss = "2" };

void expectHitsAddUp(Fight& fight)
{
    // Without this check an attack that did nothing would pass the next one as 0 == 0.
    EXPECT_GT(fight.damageDealt(), 0);
    EXPECT_EQ(fight.damageDealt(), fight.state.getTotalDamage());
}

void expectOneHit(Fight& fight)
{
    expectHitsAddUp(fight);
    // The total equals the largest hit only if there was a single one. Three hits of 30 would give
    // 90 against 30.
    EXPECT_EQ(fight.damageDealt(), fight.state.getMaxDamage());
}

// Works like the table of the enemy's cases: constructing it adds the rows to the common list,
// `queue` prepares the battle and starts the action, and `expect` judges it by the HP noted in
// between. HP set inside `queue` therefore belongs to the starting point and not to the result.
const Cases CASES{
    { .name = "NormalAttack",
        .queue =
            [](Fight& fight) {
                // A wait above 0 is needed to see that a normal attack shortens it by one, from 5
                // to 4.
                fight.unit(1)->setSkillWait(5);
                fight.attack(1);
            },
        .expect =
            [](Fight& fight) {
                expectOneHit(fight);
                EXPECT_EQ(fight.unit(1)->getActionGaugeValue(), 0);
                EXPECT_EQ(fight.unit(1)->getSkillWait(), 4);
            },
        .pictureTimes = { 0.2f, 0.5f, 0.7f, 0.85f } },
    { .name = "Miss",
        .queue =
            [](Fight& fight) {
                // Blindness lies on the party here, as an enemy's skill would put it there.
                fight.state.addBuff(fight.enemySkillBuff(BLINDNESS));
                fight.attack();
            },
        .expect =
            [](Fight& fight) {
                EXPECT_EQ(fight.damageDealt(), 0);
                // A miss still costs the unit its full gauge, but earns nothing for the soul
                // gauge.
                EXPECT_EQ(fight.unit()->getActionGaugeValue(), 0);
                EXPECT_EQ(fight.state.getSoulGaugeCount(), 0);
            } },
    { .name = "Critical",
        .queue =
            [](Fight& fight) {
                // The component must exist before unitBuff creates a buff from it by the same id.
                support::Masters::put("skill_component",
                    R"([{ "id": "99003", "type": "buff_critical_ratio", "period_type": "second", "skill_power_growth_master_id": "125" }])");
                fight.state.addBuff(Fight::unitBuff("99003"));
                fight.attack();
            },
        .expect =
            [](Fight& fight) {
                expectOneHit(fight);
                EXPECT_EQ(fight.state.getSoulGaugeCount(), 6); // 4, and half as much again in the last battle
            } },
    { .name = "Shielded",
        .queue =
            [](Fight& fight) {
                fight.enemy()->addBuff(fight.enemySkillBuff(SHIELD));
                fight.attack();
            },
        .expect =
            [](Fight& fight) {
                EXPECT_EQ(fight.damageDealt(), 0);
                // The total counts what the shield took although the enemy's HP didn't change. A
                // hit of 120 leaves a shield of 99879.
                EXPECT_EQ(fight.enemy()->getBuffs().at(0)->getShieldValue(), 99999 - fight.state.getTotalDamage());
                // Rules out an attack that never landed, for which the line above would hold with
                // a total of 0.
                EXPECT_GT(fight.state.getTotalDamage(), 0);
            },
        .pictureTimes = { 0.65f } },
    { .name = "TripleAttack",
        .queue =
            [](Fight& fight) {
                fight.state.addBuff(Fight::unitBuff("7001"));
                fight.state.addBuff(Fight::unitBuff("7002"));
                fight.unit()->setSkillWait(5);
                fight.attack();
            },
        .expect =
            [](Fight& fight) {
                expectHitsAddUp(fight);
                // expectOneHit can't serve here. The total is three times the largest hit only
                // when all three are equal: 3 hits of 40 make 120, while 40, 40 and 30 would fail.
                EXPECT_EQ(fight.damageDealt(), 3 * fight.state.getMaxDamage());
                // The three strikes count as one attack, so the wait falls from 5 to 4 and not to
                // 2.
                EXPECT_EQ(fight.unit()->getSkillWait(), 4);
            },
        .pictureTimes = { 0.38f, 0.6f } },
    { .name = "FarEnemy",
        .queue = [](Fight& fight) { fight.attack(3); },
        .expect = expectOneHit,
        .run = { .enemy = "10" },
        .pictureTimes = { 0.45f, 0.7f } },
    { .name = "SkillWithRiskAndSpheres",
        .queue = [](Fight& fight) { fight.useSkill("7002", 1); },
        .expect =
            [](Fight& fight) {
                expectOneHit(fight);
                // The risk of the skill: the party pays 150 HP of its own for the hit.
                EXPECT_EQ(fight.hpGained(), -150);
                EXPECT_EQ(fight.state.getFixedSphereElement(), Element::WATER);
                // The index is that of the unit that used the skill, which is why the case doesn't
                // use unit 0.
                EXPECT_EQ(fight.state.getSphereSkillSubjectIndex(), 1);
            },
        .pictureTimes = { 0.25f, 0.9f, 2.05f, 2.5f, 3.4f, 4.1f } },
    { .name = "Heal",
        .queue =
            [](Fight& fight) {
                // Lowered first to leave room for the heal. The gain is counted from these 10 HP.
                fight.state.setHp(10);
                fight.useSkill("102", 2);
            },
        .expect = [](Fight& fight) { EXPECT_GT(fight.hpGained(), 0); },
        .pictureTimes = { 2.15f } },
    { .name = "Buffs",
        .queue = [](Fight& fight) { fight.useSkill("7001"); },
        .expect =
            [](Fight& fight) {
                EXPECT_TRUE(fight.state.haveBuff(Effect::BUFF_TRIPLEATTACK)
                    && fight.state.haveBuff(Effect::BUFF_NORMAL_ATTACK_SPEED));
            } },
    { .name = "Item",
        .queue = [](Fight& fight) { fight.useSkill("108"); },
        .expect = [](Fight& fight) { EXPECT_TRUE(fight.state.getMagnet()); } },
    { .name = "Debuffs",
        .queue = [](Fight& fight) { fight.useSkill("7003", 4); },
        .expect =
            [](Fight& fight) {
                EXPECT_TRUE(fight.enemy()->haveBuff(Effect::BLIND) && fight.enemy()->haveBuff(Effect::DEBUFF_DELAY));
                // The delay has to reach the enemy's wait as well, not just appear among its
                // buffs.
                EXPECT_TRUE(fight.enemy()->getIsWaitChanged());
            },
        .pictureTimes = { 2.5f, 3.7f } },
    { .name = "CounteractOnTheEnemy",
        .queue =
            [](Fight& fight) {
                // With this shield a common attack takes no HP, as the case Shielded shows. Damage
                // that reaches the HP proves that the skill gets past it.
                fight.enemy()->addBuff(fight.enemySkillBuff(SHIELD));
                fight.useSkill("7004", 2);
            },
        .expect = expectOneHit },
    { .name = "CounteractOnTheParty",
        .queue =
            [](Fight& fight) {
                // The same blindness makes the attack of the case Miss fail, so a hit here is owed
                // to the skill.
                fight.state.addBuff(fight.enemySkillBuff(BLINDNESS));
                fight.useSkill("7005", 3);
            },
        .expect = expectOneHit },
    { .name = "FailedSkill",
        .queue =
            [](Fight& fight) {
                // It heals only a party that has lost half of its HP.
                support::Masters::put("skill",
                    R"([{ "id": "99002", "skill_component_master_id_list": ["117"], "skill_wait_growth_master_id": "2" }])");
                // One HP is missing, so a heal that wrongly went through would show as a gain.
                // With a full party it would go unnoticed.
                fight.state.setHp(fight.state.getHp() - 1);
                fight.useSkill("99002");
            },
        .expect =
            [](Fight& fight) {
                EXPECT_EQ(fight.hpGained(), 0);
                // A skill that fails must not start its wait, so the unit can try again at once.
                EXPECT_EQ(fight.unit()->getSkillWait(), 0);
            } },
    { .name = "Artifact",
        .queue = [](Fight& fight) { fight.queue().pushSpSkillActionAf(fight.state.getAfs().at(0)); },
        .expect = [](Fight& fight) { EXPECT_EQ(fight.state.getBuffs().at(0)->getAfIndex(), 0); },
        .pictureTimes = { 0.9f } },
    { .name = "RaidDodge",
        .queue = [](Fight& fight) { fight.useSkill("7003"); },
        .expect =
            [](Fight& fight) {
                EXPECT_TRUE(fight.enemy()->haveBuff(Effect::BLIND));
                // The same skill puts both debuffs on an ordinary enemy in the case Debuffs. The
                // raid boss takes the blindness but dodges the delay.
                EXPECT_FALSE(fight.enemy()->haveBuff(Effect::DEBUFF_DELAY));
            },
        .run = RAID },
    { .name = "RaidConversion",
        .queue = [](Fight& fight) { fight.useSkill("121"); },
        .expect =
            [](Fight& fight) {
                // On a raid boss the poison of this skill turns into regeneration, so one must be
                // there and the other must not.
                EXPECT_TRUE(fight.enemy()->haveBuff(EnemySkillType::REGEN));
                EXPECT_FALSE(fight.enemy()->haveBuff(Effect::DEBUFF_POISON));
            },
        .run = RAID },
    { .name = "Lightning",
        .queue =
            [](Fight& fight) {
                // The buff comes first, since the damage queued next belongs to it.
                fight.enemy()->addBuff(Fight::unitBuff("122"));
                fight.queue().pushEnemyReceivedLightningDamage(fight.enemy());
            },
        .expect = [](Fight& fight) { EXPECT_EQ(fight.damageDealt(), 150); },
        .pictureTimes = { 0.2f } },
    { .name = "LastBlow",
        .queue =
            [](Fight& fight) {
                // With 1 HP left any hit is the last one, whatever the unit's strength. The run
                // names a common enemy in place of the sturdy one.
                fight.enemy()->setHp(1);
                fight.attack();
            },
        .expect =
            [](Fight& fight) { EXPECT_FALSE(fight.state.enemyIsAlive() || fight.layers().enemy->getEnemyNode()); },
        .run = { .enemy = "1" },
        .pictureTimes = { 1.7f } },
    { .name = "DeathByPoison",
        .queue =
            [](Fight& fight) {
                // The poison itself isn't played. HP is set to 0 by hand and the death is queued
                // directly, so only the removal of the enemy is under test.
                fight.enemy()->setHp(0);
                fight.queue().pushEnemyPoisonDeadAction();
            },
        .expect = [](Fight& fight) { EXPECT_FALSE(fight.layers().enemy->getEnemyNode()); },
        .run = { .enemy = "1" } },
};

}

TEST(PartyAction, AHitOnAnEnemyThatCountersQueuesItsCounterAttack)
{
    Fight fight;
    ASSERT_TRUE(fight.begin({ .enemy = Fight::STURDY_ENEMY }));
    fight.enemy()->addBuff(
        fight.enemySkillBuff(R"("type": "counter_attack", "buff_type": "buff", "value": 1, "sub_value_list": [100])"));
    fight.attack();
    // The ride stops as soon as the hit has counted. The battle does nothing by itself, so an
    // enemy action in the queue at that point can only be the answer to the hit.
    ASSERT_TRUE(fight.rider.rideUntil([&] { return fight.state.getTotalDamage() > 0; }, 5));
    EXPECT_TRUE(fight.queue().hasAnyEnemyAction());
}

TEST(PartyAction, ABossInPhasesChangesInsteadOfDying)
{
    Fight fight;
    ASSERT_TRUE(fight.begin({ .enemy = "11", .hasHpPhases = true }));
    fight.enemy()->setHp(1);
    // At 1 HP the lightning would kill any enemy without phases.
    fight.enemy()->addBuff(Fight::unitBuff("122"));
    fight.queue().pushEnemyReceivedLightningDamage(fight.enemy()); // an attack would wait for its first strike
    const auto isChanging = [&] {
        const auto next = fight.queue().getNextPlayableAction();
        // The queue may be empty while the damage plays, so `next` is checked before it is asked.
        return next && next->getIsChangeHpPhase();
    };
    EXPECT_TRUE(fight.rider.rideUntil(isChanging, 5));
    // Both the rules and the picture must still have the boss when the change of phase is due.
    EXPECT_TRUE(fight.state.enemyIsAlive() && fight.layers().enemy->getEnemyNode());
}

TEST(PartyAction, TheRoomHearsOfATripleAttackOnceWithItsSum)
{
    Fight fight;
    ASSERT_TRUE(fight.begin(RAID));
    fight.state.addBuff(Fight::unitBuff("7001"));
    fight.attack(1);
    ASSERT_TRUE(fight.playActions());
    ASSERT_EQ(fight.state.getSentDamageRequestQueue().size(), 1u);
    const SentDamageInfo& report = *fight.state.getSentDamageRequestQueue().front();
    // One report stands for the whole attack: three strikes of 40 are sent once as 120 and not as
    // three reports.
    EXPECT_EQ(report.damage, fight.state.getTotalDamage());
    EXPECT_EQ(report.baloonUnitIndex, 1);
    EXPECT_EQ(report.skillId, "");
}

TEST(PartyAction, AnotherPlayersSkillHasItsSharedCutInOnTheWideDisplayToo)
{
    Fight fight(support::WIDE_DISPLAY);
    ASSERT_TRUE(fight.begin({ .units = { "89", "2" }, .enemy = Fight::STURDY_ENEMY, .isMultiplay = true }));
    // The other player's unit borrows the data of the party's own first unit. What sets it apart
    // is the last argument and the player number below.
    const auto other = std::make_shared<BikeUnit>(fight.unit()->getUnit(), 0, 0, false, true);
    other->setPlayerNr(2);
    fight.queue().pushMultiSkillAction(other, { 0 }, {}, false);
    fight.wait(0.9f);
    ASSERT_TRUE(fight.scene().getCurrentAction());
    // Checked 0.9 seconds in, while the cut-in is still on the screen, as a finished action would
    // no longer show which one had played.
    EXPECT_EQ(fight.scene().getBattleAnimState(), BattleAnimState::CUT_IN_ENTIRE_SKILL);
    fight.savePicture("action-MultiSkill");
    EXPECT_TRUE(fight.playActions());

    // A layer that is busy with an earlier one takes no second, and reports no end of it.
    fight.queue().pushMultiSkillAction(other, { 0 }, {}, false);
    // No frame runs between the push and this call, so the layer is already busy when the action
    // asks it for a cut-in. The action must then come to its end without word from the layer, or
    // the battle would stand still and playActions would fail.
    fight.findFront<BikeUnitLayer>()->createMultiCutinQav({}, false);
    EXPECT_TRUE(fight.playActions());
}
