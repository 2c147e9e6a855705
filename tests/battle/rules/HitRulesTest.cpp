/*
 * Checks the rules that decide what becomes of an attack apart from its damage: whether it misses,
 * is blocked, turns critical, is dodged or converted, and which buffs, gauges and HP it changes. A
 * test sets up a fight with start(), adds buffs to one side or the other, and hands an action
 * straight to hitRules or skillRules. Actions are built from the unit or enemy of the current
 * fight, so start() has to come before attack(), skill() or blow(). Uncertain chances are measured
 * by repeated draws within a tolerance, certain ones by exact results.
 */
#include "game/battle/rules/hits/hitRules.h"

#include "game/battle/rules/actions/BikeBattleAction.h"
#include "game/battle/rules/buffs/BikeSkillLockBuff.h"
#include "game/battle/rules/hits/skillRules.h"
#include "game/battle/rules/party/BikePartsSkillCritical.h"
#include "tests/support/Arena.h"

#include <gtest/gtest.h>

using namespace korvan;
using Action = BikeBattleAction;

namespace {

struct Hits : testing::Test, support::Arena {
    // At a chance of one half, 400 draws have a standard deviation of 10 hits, or 2.5 points. The
    // tolerance of 8 points used below is thus more than three deviations wide; fewer draws would
    // need a wider one.
    static constexpr int DRAWS = 400;

    Fields skilled(const Effect& effect) { return R"("skill_master_id": ")" + putSkill({ effect }) + '"'; }
    Action::Shared attack() const { return Action::createUnitNormalAttack(unit(), 0); }
    Action::Shared skill() const { return Action::createUnitSkillAttack(unit(), 0, -1, -1, false); }
    Action::Shared blow() const { return Action::createEnemyAttack(enemy()); }

    static int percentOf(const auto& draw, const Action::Shared& action)
    {
        int count = 0;
        for (int round = 0; round < DRAWS; ++round)
            count += static_cast<bool>(draw(*action));
        // The division cuts to whole numbers: 399 hits give 99, so a result of 100 means that all
        // draws hit.
        return count * 100 / DRAWS;
    }
};

}

TEST_F(Hits, BlindnessMissesByItsValueLessTheUnitsProtection)
{
    // Protection is subtracted from blindness, as in 80 - 30 = 50. In the last two rows an element
    // list that doesn't fit takes the effect away, and a fitting race list beside it brings it
    // back, so one match is enough.
    const struct {
        float blindness;
        float protection;
        const char* targets;
        int percent;
    } cases[] = {
        { 100, 0, "", 100 },
        { 30, 30, "", 0 },
        { 80, 30, "", 50 },
        { 100, 0, R"("target_element_list": [2])", 0 },
        { 100, 0, R"("target_element_list": [2], "target_race_master_id_list": ["1"])", 100 },
    };
    for (const auto& [blindness, protection, targets, percent] : cases) {
        start({ .abilities = { { "protect_blind", protection } } });
        curse({ "blind", blindness, targets });
        // Outcomes of 0 and 100 leave nothing to chance and must be met exactly, while 50 may be
        // off by 8.
        EXPECT_NEAR(percentOf(hitRules::drawMiss, attack()), percent, percent % 100 ? 8 : 0) << blindness << targets;
        EXPECT_EQ(percentOf(hitRules::drawMiss, blow()), 0);
    }
}

TEST_F(Hits, BlindnessIsUsedUpByTheAttacksOfWhoeverHasIt)
{
    start();
    // This blindness lasts for two actions of the enemy. The unit's attack is drawn first to show
    // that it uses up neither: otherwise the second blow would no longer miss.
    debuff({ "blind", 100, "", {}, "action", 2 });
    EXPECT_FALSE(hitRules::drawMiss(*attack()));
    EXPECT_TRUE(hitRules::drawMiss(*blow()));
    EXPECT_TRUE(hitRules::drawMiss(*blow()));
    EXPECT_TRUE(enemy()->getBuffs().empty());
    EXPECT_FALSE(hitRules::drawMiss(*blow()));
}

TEST_F(Hits, AFieldAndAWrongTargetMakeMissesToo)
{
    start({ .units = { skilled({ "attack_by_hp", 0.5f, R"("target_element_list": [2])" }) } });
    EXPECT_TRUE(hitRules::drawMiss(*skill()));
    // The field's value acts as the share of hits that remains: 1 gives no misses, 0 nothing but
    // misses, and that for both sides.
    field({ "field_blind", 1 });
    EXPECT_EQ(percentOf(hitRules::drawMiss, attack()), 0);
    field({ "field_blind", 0 });
    EXPECT_EQ(percentOf(hitRules::drawMiss, attack()), 100);
    EXPECT_EQ(percentOf(hitRules::drawMiss, blow()), 100);
}

TEST_F(Hits, TheFirstUnitThatCanBlocksAllButAPenetration)
{
    // Both units have the ability at full chance, so unit 0 is chosen by its place and not by
    // luck.
    start({ .units = { "", "" }, .abilities = { { "block_attack", 1 } } });
    EXPECT_EQ(hitRules::drawBlocker(*blow()), unit(0));
    EXPECT_FALSE(hitRules::drawBlocker(*attack()));

    const Fields piercing = flow(R"("main": [{ "hp_threshold": 100, "groups": [{ "components": [{ $1 }] }] }])",
        { { "attack_penetration_normal", 1 } });
    start({ .abilities = { { "block_attack", 1 } }, .enemies = { piercing } });
    // Full blindness would make a plain blow miss, so the hit below shows that a penetration
    // passes by blindness as well as blockers.
    debuff({ "blind", 100 });
    EXPECT_FALSE(hitRules::drawBlocker(*blow()));
    EXPECT_FALSE(hitRules::drawMiss(*blow()));
}

TEST_F(Hits, TheChancesOfACriticalHitAddUp)
{
    start({ .abilities = { { "critical_attack", 0.25f } } });
    EXPECT_NEAR(percentOf(hitRules::drawCritical, attack()), 25, 8);
    // The chances are added, not multiplied: 0.25 from the ability and 0.25 from the buff make
    // 0.5, and the 0.5 of the enemy's debuff brings the sum to 1.
    buff({ "buff_critical_ratio", 0.25f });
    EXPECT_NEAR(percentOf(hitRules::drawCritical, attack()), 50, 8);
    debuff({ "debuff_critical_ratio", 0.5f });
    EXPECT_EQ(percentOf(hitRules::drawCritical, attack()), 100);

    EXPECT_EQ(percentOf(hitRules::drawCritical, blow()), 0);
    enemyBuff({ "critical_ratio_up", 1 });
    EXPECT_EQ(percentOf(hitRules::drawCritical, blow()), 100);

    const auto part = std::make_shared<BikePartsSkillCritical>();
    part->setValue(50);
    // The 0.5 handed in isn't certain by itself, and the part counts only while it is executing.
    // Each call calculates anew, so the second one sees the changed part.
    const auto withPart = [&] {
        return hitRules::calcCriticalByBikePartsSkill(
            { part }, 0.5f, component({ "attack_normal", 1 }), Element::FIRE, {});
    };
    EXPECT_FALSE(withPart().isCertain);
    part->setIsExecuting(true);
    EXPECT_TRUE(withPart().isCertain);
}

TEST_F(Hits, ARaidBossDodgesOrConvertsTheDebuffsThatItResists)
{
    const auto meet = [&](const char* debuffType, const List& resists) {
        start({ .units = { skilled({ debuffType, 1 }) }, .raidResists = resists });
    };
    meet("debuff_poison", { R"("resist_type": "perfect_resist", "debuff_skill_type": "debuff_poison")" });
    EXPECT_TRUE(hitRules::drawDodge(*skill()));
    meet("debuff_slow", { R"("resist_type": "perfect_resist", "debuff_skill_type": "debuff_poison")" });
    EXPECT_FALSE(hitRules::drawDodge(*skill()));

    meet("debuff_poison",
        { R"("resist_type": "pile_resist", "debuff_skill_type": "debuff_poison", "count": 2, "value": 1.0)" });
    // If a draw raised the hit count itself, later ones among these 400 would dodge. The count has
    // to be raised separately, and with a "count" of 2 one recorded hit is enough to make the next
    // dodge certain.
    EXPECT_EQ(percentOf(hitRules::drawDodge, skill()), 0);
    enemy()->incrementDebuffHitCount(SkillComponentType::DEBUFF_POISON);
    EXPECT_EQ(percentOf(hitRules::drawDodge, skill()), 100);
    EXPECT_FALSE(hitRules::isConverted(*skill()));

    meet("debuff_poison", { R"("resist_type": "convert_skill", "debuff_skill_type": "debuff_poison")" });
    EXPECT_TRUE(hitRules::isConverted(*skill()));
}

TEST_F(Hits, EachCounteractRemovesItsNamesakeAndNoOther)
{
    constexpr const char* BUFFS[] = { "def_plus", "shield", "attack_up", "critical_ratio_up", "counter_attack",
        "regen" };
    // The type is a std::string because two plain character pointers can't be joined with +. Each
    // round starts a new fight with all six buffs, so a counteract that removed a second one would
    // show in the size.
    for (const std::string type : BUFFS) {
        start();
        for (const char* each : BUFFS)
            enemyBuff({ each, 1, "", { 10, 10, 10 } });
        skillRules::counteract(*component({ "counteract_" + type }));
        EXPECT_FALSE(enemy()->haveBuff(SkillUtil::convertToEnemySkillType(type))) << type;
        EXPECT_EQ(enemy()->getBuffs().size(), std::size(BUFFS) - 1) << type;
    }

    start();
    enemyBuff({ "def_plus", 1, "", { 10, 10, 10 } });
    skillRules::counteract(*component({ "counteract_def_plus", 0, R"("target_element_list": [2])" }));
    EXPECT_TRUE(enemy()->haveBuff(EnemySkillType::DEF_PLUS));
}

TEST_F(Hits, ANormalAttackSpendsTheGaugeAndWearsTheUnitsLockDown)
{
    start({ .units = { skilled({ "attack_normal", 2 }) } });
    // An attack costs 10 points of the gauge, which stops at zero: 12.25 leaves 2.25, and 2.5
    // leaves 0 rather than -7.5.
    for (const auto [before, after] : { std::pair(12.25f, 2.25f), { 2.5f, 0 } }) {
        unit()->setActionGaugeValue(before);
        skillRules::spendActionGauge(*unit());
        EXPECT_FLOAT_EQ(unit()->getActionGaugeValue(), after);
    }
    EXPECT_EQ(unit()->getSkillWait(), 2);

    // The cast isn't checked at run time; it relies on "skill_lock" creating a BikeSkillLockBuff.
    const auto lock = std::static_pointer_cast<BikeSkillLockBuff>(curse({ "skill_lock", 0, "", { 0 }, "action", 2 }));
    skillRules::useSkillLock(*unit());
    EXPECT_EQ(lock->getRemainCount(0), 1);
}

TEST_F(Hits, AHealGoesOverTheMaximumByTheStrongestBuffForIt)
{
    start({ .units = { skilled({ "heal_fix", 1000 }) } });
    EXPECT_EQ(skillRules::healParty(*skill()), 1000);
    EXPECT_EQ(state.getHp(), 1000);
    // The buff's value is the share of the surplus that is kept: at full HP all 1000 are surplus,
    // and a quarter of them makes 1250.
    buff({ "buff_heal_over_max_hp", 0.25f });
    skillRules::healParty(*skill());
    EXPECT_EQ(state.getHp(), 1250);
}
