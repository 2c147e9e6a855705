// The formulas against numbers worked out by hand.
#include "game/battle/rules/formulas/BikeDamageCalculator.h"
#include "game/battle/rules/formulas/BikeSphereCalculator.h"
#include "game/battle/rules/party/BikeAf.h"
#include "game/battle/rules/party/BikeLeaderSkillComponent.h"
#include "game/net/telemetry/battle/BikeLoggerManager.h"
#include "tests/battle/rules/ArenaTest.h"
#include "tests/support/Stage.h"

#include <fmt/format.h>

namespace {

using namespace korvan;
using Calculator = BikeDamageCalculator;
using Formulas = ArenaTest;

// Writes a leader skill whose factor runs from first, at low, to last, at high. The trigger names
// what is measured, such as the chain or HP in percent.
std::string ramp(const char* trigger, int low, int high, float first, float last)
{
    return fmt::format(R"("type": "buff_attack_ratably", "trigger_type": "{}", "trigger_min": {}, "trigger_max": {},
        "sub_value_list": [{}, {}])",
        trigger, low, high, first, last);
}

// The values are a factor for the targeted units, the percent for each combo, the most combos that
// count, and the cap in percent. Four combos give 4 x 5 = 20 percent.
constexpr char COMBO_SKILL[] =
    R"("type": "buff_attack_ratably", "trigger_type": "combo", "sub_value_list": [1.5, 5, 20, 50])";

TEST_F(Formulas, MaxHpCountsArtifactsForTheLeaderAndFixedBonusesOnce)
{
    start({ .units = { "", R"("element": "Water")", R"("element": "Water", "race_master_id": "2")" },
        .leaderSkills = { R"("type": "buff_max_hp", "value": 1.5, "target_element_list": ["fire"], "target_race_id_list": ["2"])",
            R"("type": "buff_max_hp_fix", "value": 300.5)" },
        .supporterSkills = { R"("type": "buff_max_hp", "value": 2.0, "target_element_list": ["rainbow"], "target_race_id_list": ["7"])" },
        .artifacts = { R"("hp": 100)", R"("hp": 20)" } });

    // Only the leader's 1000 gets the 100 and 20 of the artifacts. Element and race are
    // alternatives: the third unit is raised by its race alone, the second by neither, and rainbow
    // reaches everyone whatever the race. The 300.5 loses its fraction and is added once for the
    // whole party.
    EXPECT_EQ(state.getMaxHp(), 1120 * 3 + 1000 * 2 + 1000 * 3 + 1000 * 3 + 300);
    EXPECT_EQ(Calculator::calcMaxHp({}, {}, {}), 1);
}

TEST_F(Formulas, RampsHoldTheirEndsByHpAndDropTheWeakOneByChain)
{
    // At 50 between 20 and 60 three quarters of the way are done, so 2 to 4 gives 3.5 and 4 to 2
    // gives 2.5. Outside the range HP holds the nearer end, while the chain falls back to 1 on the
    // side of the weaker end. The last rows have no width and must not divide by it.
    const struct {
        int low, high;
        float first, last;
        int at;
        float byChain, byHp;
    } cases[] = {
        { 20, 60, 2, 4, 10, 1, 2 },
        { 20, 60, 2, 4, 50, 3.5, 3.5 },
        { 20, 60, 2, 4, 75, 4, 4 },
        { 20, 60, 4, 2, 10, 4, 4 },
        { 20, 60, 4, 2, 50, 2.5, 2.5 },
        { 20, 60, 4, 2, 75, 1, 2 },
        { 20, 60, 3, 3, 50, 3, 3 },
        { 20, 60, 3, 3, 75, 1, 3 },
        { 50, 50, 2, 4, 25, 2, 2 },
        { 50, 50, 2, 4, 50, 2, 4 },
        { 50, 50, 3, 3, 25, 3, 1 },
    };
    for (const auto& [low, high, first, last, at, byChain, byHp] : cases) {
        SCOPED_TRACE(fmt::format("{}..{} from {} to {} at {}", first, last, low, high, at));
        start({ .leaderSkills = { ramp("chain", low, high, first, last), ramp("hp", low, high, first, last) } });
        const auto& skills = state.getLeaderSkillComponentList();
        EXPECT_FLOAT_EQ(Calculator::calcLeaderSkillBuffAttackRatablyChainRatio(unit(), skills, at), byChain);
        EXPECT_FLOAT_EQ(Calculator::calcLeaderSkillBuffAttackRatablyHpRatio(unit(), skills, 1000, at * 10), byHp);
    }
}

TEST_F(Formulas, ComboBonusAddsUpItsSourcesUnderTheHighestCap)
{
    start({ .units = { "", R"("element": "Water")" },
        .leaderSkills = { COMBO_SKILL + Fields(R"(, "target_element_list": ["fire"])") } });
    auto ratio = [&](int index, int combo, const BikeBuffs& buffs = {}) {
        return Calculator::calcLeaderAndAfSkillBuffAttackRatablyComboRatio(
            unit(index), state.getLeaderSkillComponentList(), buffs, combo);
    };

    // The second unit is not a target of the skill. It misses the factor of 1.5 but shares the 20
    // percent, and at 40 combos the cap of 50 holds.
    EXPECT_FLOAT_EQ(ratio(0, 4), 1.5 * 1.2);
    EXPECT_FLOAT_EQ(ratio(1, 4), 1.2);
    EXPECT_FLOAT_EQ(ratio(1, 40), 1.5);
    // The value adds to the percent, 4 x (5 + 2) = 28. The ratio multiplies it, 4 x 5 x 2 = 40,
    // and the value of 9 passed along with it then counts for nothing.
    EXPECT_FLOAT_EQ(ratio(1, 4, { buff({ "buff_combo_value", 2 }) }), 1.28);
    EXPECT_FLOAT_EQ(ratio(1, 4, { buff({ "buff_combo_ratio", 2 }), buff({ "buff_combo_value", 9 }) }), 1.4);
    // The lock sets the percent of both sources to 2, so 4 x 2 + 4 x 2 = 16. Without it five
    // combos give 25 + 50 = 75, held at 70, the higher of the two caps.
    EXPECT_FLOAT_EQ(
        ratio(1, 4, { buff({ "buff_combo_lock", 2 }), buff({ "buff_combo_start", 0, "", { 10, 5, 70 } }) }), 1.16);
    EXPECT_FLOAT_EQ(ratio(1, 5, { buff({ "buff_combo_start", 0, "", { 10, 5, 70 } }) }), 1.7);
}

TEST_F(Formulas, ChainRatioTakesChainBuffsUnlessALeaderSkillStopsIt)
{
    start({ .leaderSkills = {
                R"("type": "buff_attack", "value": 1.0, "trigger_type": "no_chain", "trigger_min": 11)" } });
    const BikeBuffs lift = { buff({ "buff_chain_up_attack_and_bike_speed", 5.9f }) };
    auto ratioAt = [&](int chain) {
        return Calculator::calcChainAttackRatio(state.getLeaderSkillComponentList(), { 1, 1, chain }, 0.02f, lift);
    };

    // The buff counts as 5 more links, its fraction dropped: 15 x 0.02 = 0.3. From 11 on the
    // leader skill holds the chain at 10 and shuts the buff out, so 0.2 is left however long the
    // chain gets.
    EXPECT_FLOAT_EQ(ratioAt(10), 1.3);
    EXPECT_FLOAT_EQ(ratioAt(11), 1.2);
    EXPECT_FLOAT_EQ(ratioAt(90), 1.2);
}

TEST_F(Formulas, EachKindOfAttackHasItsOwnBase)
{
    start({ .enemies = { R"("defense": 100)" }, .enemyUnit = R"("element": "Forest")" });
    // HP is used without its fraction. The attack by damage sees 1000 - 400 = 600 lost, so 600 x 2
    // - 100 = 1100, and the one by current HP gives 400 x 2 - 100 = 700.
    state.setHp(400.9f);
    state.setCombo(4);
    // Fire on forest doubles the hit, 1000 x 1.5 x 2 - 100 = 2900, but a light skill does not,
    // 1500 - 100 = 1400. The fixed attack skips element and defence, while attack_fix2 takes both:
    // 700 x 2 - 100 = 1300. Results are held between 1 and INT_MAX.
    const std::pair<Effect, int> cases[] = {
        { { "attack_normal", 1.5 }, 2900 },
        { { "attack_normal", 1.5, R"("skill_component_element": [4])" }, 1400 },
        { { "attack_normal", 0.03125 }, 1 },
        { { "attack_by_combo", 0.25, "", { 0.5 } }, 2900 },
        { { "attack_fix", 777.7f }, 777 },
        { { "attack_fix", 0.4f }, 1 },
        { { "attack_fix2", 700 }, 1300 },
        { { "attack_by_hp", 0.25 }, 25000 },
        { { "attack_by_damage", 2 }, 1100 },
        { { "attack_by_current_hp", 2 }, 700 },
        { { "attack_by_max_hp", 2 }, 1 },
        { { "attack_normal", 1e30f }, INT_MAX },
    };
    for (const auto& [effect, damage] : cases)
        EXPECT_EQ(hit(effect), damage) << effect.type << " " << effect.value;

    // The enemy has 300000 HP in multiplay, but the quarter is still taken from the 100000 of its
    // own row.
    start({ .isMultiplay = true });
    EXPECT_EQ(hit({ "attack_by_hp", 0.25 }), 25000);
}

TEST_F(Formulas, AHitMultipliesEverythingAndThenLosesTheDefence)
{
    start({ .units = { R"("element": "Water", "sub_elements": [5])" },
        .leaderSkills = { R"("type": "buff_attack", "value": 2.0)", ramp("chain", 0, 50, 1, 2),
            ramp("hp", 0, 100, 3, 1), COMBO_SKILL },
        .supporterSkills = { R"("type": "buff_attack", "value": 9.0, "target_element_list": ["fire"])" },
        .artifacts = { R"("attack": 24)" },
        .enemies = { R"("defense": 800)" } });
    // The state has to be set before the hit, as chain, combo and HP each choose a point on their
    // skill. The combo goes in as 4 and counts as 5, because the hit adds its own.
    state.setHp(1000);
    state.setChain(25);
    state.setCombo(4);
    buff({ "buff_attack", 1.5 });
    buff({ "buff_critical_damage", 1.5 });
    curse({ "debuff_attack", 0.5 });
    enemyBuff({ "def_plus", 200, "", { 1 } });
    debuff({ "debuff_defense", 0.25 });
    debuff({ "debuff_damage_up", 1.25 });
    field({ "field_element", 2, R"("target_element_list": [5])" });
    part(R"("type": "buff_attack", "value": 25)");

    // attack 1024 x 1.5 x 0.5, skill 2, dark on light 2, chain 1.5 x 1.5, combo 1.5 x 1.25, HP 2, leader 2, part, field
    constexpr int STRENGTH = 768 * 2 * 2 * 2.25 * 1.875 * 2 * 2 * 1.25 * 2;
    // The strength is 129600. A critical hit doubles and its buff adds half again, which makes 3,
    // and the debuff on the enemy adds 1.25. The defence is (800 + 200) x 0.25 = 250 and is taken
    // off last, so 485750 remain. The supporter's skill is for fire and stays out.
    EXPECT_EQ(hit({ "attack_normal", 2 }, true), STRENGTH * 3 * 1.25 - 250);
    EXPECT_EQ(state.getCombo(), 5);
}

TEST_F(Formulas, RaidRulesBoundWhatThePlayersStackUp)
{
    start({ .enemies = { R"("defense": 1000)" },
        .raidResists = { R"("resist_type": "debuff_limit", "debuff_skill_type": "debuff_defense", "value": 0.5)",
            R"("resist_type": "debuff_limit", "debuff_skill_type": "debuff_damage_up", "value": 1.75)",
            R"("resist_type": "debuff_limit", "debuff_skill_type": "debuff_decline", "value": 0.625)",
            R"("resist_type": "rate_damage_cut", "value": 0.125)", R"("resist_type": "penetrate_damage_cut")" },
        .raidAttributes = {
            R"("attribute_type": "chain_rate", "value": 4)", R"("attribute_type": "damage_limit", "value": 9000)" } });
    state.setChain(25);
    // The limit keeps half of the defence although the debuff would leave an eighth, so 500 is
    // taken off below.
    debuff({ "debuff_defense", 0.125 });
    // Such debuffs add up and do not multiply: 1 + 0.25 + 0.25 = 1.5. The third would bring the
    // sum to 2.5, so the limit of 1.75 applies. At a chain of 25 the rate of 4 percent doubles the
    // hit to 2000.
    debuff({ "debuff_damage_up", 1.25 });
    debuff({ "debuff_damage_up", 1.25 });
    EXPECT_EQ(hit(), 2000 * 1.5 - 500);
    debuff({ "debuff_damage_up", 2 });
    EXPECT_EQ(hit(), 2000 * 1.75 - 500);
    // The damage limit of 9000 holds for the normal attack but not for the fixed one. The share of
    // HP is reduced by the raid's own cut instead, 50000 x 0.125 = 6250.
    EXPECT_EQ(hit({ "attack_normal", 10 }), 9000);
    EXPECT_EQ(hit({ "attack_fix", 20000 }), 20000);
    EXPECT_EQ(hit({ "attack_by_hp", 0.5 }), 6250);

    // The raid penetrates the party's cut, so it has no effect. The two weakenings add up, 1 -
    // 0.125 - 0.125 = 0.75. The stronger decline then meets its limit of 0.625, doubled by the
    // curse to 1250, and the two raises count as 1.5 + 1.5 = 3.
    buff({ "buff_damage_cut", 0.5 });
    debuff({ "debuff_attack", 0.875 });
    debuff({ "debuff_decline", 0.875 });
    EXPECT_EQ(suffer(), 750);
    debuff({ "debuff_decline", 0.25 });
    curse({ "debuff_damage_up", 2 });
    EXPECT_EQ(suffer(), 1250);
    enemyBuff({ "attack_up", 1.5 });
    enemyBuff({ "attack_up", 1.5 });
    EXPECT_EQ(suffer(), 3750);
}

TEST_F(Formulas, DistanceAndLimitsComeAfterTheDefence)
{
    start({ .enemies = { R"("defense": 200, "max_distance": 400, "min_distance": 100, "far_ratio_distance": 300,
        "near_damage_ratio": 0.5, "far_damage_ratio": 0.25)" } });
    // The ratio applies after the defence: 1000 - 200 = 800 and then half of it at 100. It falls
    // evenly to a quarter at 300, so 200 gives 0.375, and stays there beyond. Nearer than the
    // minimum there is no loss at all.
    for (const auto& [distance, damage] :
        { std::pair(99.f, 800), { 100.f, 400 }, { 200.f, 300 }, { 300.f, 200 }, { 400.f, 200 } }) {
        enemy()->setDistance(distance);
        EXPECT_EQ(hit(), damage) << distance;
    }
    enemyBuff({ "damage_limit", 150 });
    EXPECT_EQ(hit(), 150);
    EXPECT_EQ(hit({ "attack_fix", 999 }), 999);
    // A limit by rate is a share of the enemy's HP, 100000 / 1024 = 97.66, cut to 97.
    enemyBuff({ "damage_limit", 0.0009765625, RATE });
    EXPECT_EQ(hit(), 97);
}

TEST_F(Formulas, AnArtifactHasNoAttackOrHealOfItsOwn)
{
    start({ .artifacts = { R"("attack": 500, "heal": 500)" } });
    const auto af = state.getAfs().at(0);
    auto damageOf = [&](const Effect& effect) {
        return state.calcUnitAndAfAttackDamageAndUpdate(nullptr, af, enemy(), component(effect), 0, false, false);
    };
    buff({ "buff_attack", 2 });

    // With no unit behind it there is no attack to multiply, so only the minimum of 1 is left,
    // whatever the artifact's own attack. A fixed amount passes unchanged, without the party's
    // attack buff.
    EXPECT_EQ(damageOf({ "attack_normal", 5 }), 1);
    EXPECT_EQ(damageOf({ "attack_fix2", 300, R"("skill_component_element": [5])" }), 300);
    EXPECT_EQ(state.calcUnitAndAfRecoverAndUpdate(nullptr, af, component({ "heal_normal", 5 })), 0);
    EXPECT_EQ(
        Calculator::calcRiskAttackSelfDamage(nullptr, af, component({ "risk_damage_by_subject_hp", 0.25 }), 1001), 250);
}

TEST_F(Formulas, EnemyAttacksPassThePartysCutsUnlessTheyPenetrate)
{
    start(
        { .leaderSkills = { R"("type": "buff_damage_cut", "value": 0.5, "target_race_id_list": ["9"])",
              R"("type": "buff_damage_cut", "value": 0.1, "trigger_type": "hp", "trigger_min": 0, "trigger_max": 50)" },
            .abilities = { { "element_damage_cut", 0.5, R"("target_element_list": ["light"])" } },
            .enemies = { R"("attack": 6400)" } });
    // HP is 64 percent, above the 50 at which the second leader skill ends. The part for fire does
    // not help against this enemy either.
    state.setHp(640);
    buff({ "buff_damage_cut", 0.5 });
    curse({ "debuff_damage_up", 1.5 });
    field({ "field_element", 2, FOR_LIGHT });
    part(R"("type": "buff_damage_cut", "value": 50)");
    part(R"("type": "buff_damage_cut", "value": 90, "target_element_list": [1])");
    debuff({ "debuff_attack", 0.75 });
    debuff({ "debuff_decline", 0.75 });
    enemyBuff({ "attack_up", 1.5 });

    // The cuts leave 3/16, and the debuffs half of the attack. Only a normal attack or a counter is raised.
    const struct {
        Effect skill;
        int plain, critical;
    } cases[] = {
        { { "attack_normal", 2 }, 1800, 3600 },
        { { "attack_by_hp", 0.5 }, 30, 30 },
        { { "attack_by_max_hp", 2 }, 187, 187 },
        { { "attack_fix", 500 }, 0, 0 },
        { { "attack_penetration_normal", 2 }, 12800, 12800 },
        { { "attack_penetration_fix", 2500 }, 2500, 2500 },
        { { "attack_penetration_by_hp", 0.5 }, 320, 320 },
        { { "attack_penetration_by_max_hp", 0.5 }, 500, 500 },
    };
    // The normal attack comes to 6400 x 2 x 0.5 x 1.5 x 3/16 = 1800. By HP it is 320 x 0.5 x 3/16
    // = 30. The penetrating kinds take none of these factors, so 6400 x 2 stays 12800, and a
    // critical hit does not raise them.
    for (const auto& [skill, plain, critical] : cases) {
        EXPECT_EQ(suffer(skill), plain) << skill.type;
        EXPECT_EQ(suffer(skill, true), critical) << skill.type;
    }

    // A counter has no skill, so its kind and value come in as the last arguments. The kind by
    // maximum HP yields 0.
    auto counter = [&](SkillValueType type, float value) {
        return state.calcEnemyAttackDamageAndUpdate(enemy(), nullptr, 0, false, false, false, true, type, value);
    };
    EXPECT_EQ(counter(SkillValueType::REAL_NUMBER, 800), 300);
    EXPECT_EQ(counter(SkillValueType::RATE, 2), 3600);
    EXPECT_EQ(counter(SkillValueType::RATE_BY_MAX_HP, 2), 0);

    // Without any attack the enemy does no harm, not even by a share of the party's HP.
    start({ .enemies = { R"("attack": 0)" } });
    EXPECT_EQ(suffer({ "attack_by_hp", 0.5 }), 0);
}

TEST_F(Formulas, SkillHealsTakeTheBestBuffAndEveryDebuff)
{
    start({ .leaderSkills = { R"("type": "buff_heal", "value": 1.25)" },
        .artifacts = { R"("heal": 40)", R"("heal": 16)" } });
    // The heal is 200 + 40 + 16 = 256, times 2 for the skill and 1.25 for the leader, which makes
    // 640. Buff and debuff leave 1.5 x 0.5 = 0.75 of that, 480.
    const auto healBuff = buff(forUses(2, "buff_heal", 1.5));
    curse({ "debuff_heal", 0.5 });
    state.setBeforeEnemyDamage(801.9f);
    const std::pair<Effect, int> cases[] = {
        { { "heal_normal", 2 }, 480 },
        { { "heal_normal_over_max_hp", 2 }, 480 },
        { { "heal_fix", 1500.7f }, 1500 },
        { { "heal_by_max_hp", 0.25 }, 250 },
        { { "heal_by_damage", 0.5 }, 400 },
        { { "heal_sphere", 9 }, 0 },
    };
    for (const auto& [effect, heal] : cases)
        EXPECT_EQ(state.calcUnitAndAfRecover(unit(), nullptr, component(effect)), heal) << effect.type;
    // The loop above only calculates, so no use of the buff may be spent. The updating calls below
    // spend both, after which 480 / 1.5 = 320 is left.
    EXPECT_EQ(state.calcBuffHealRatio(), 0.75);
    EXPECT_EQ(healBuff->getUseCount(), 0);

    for (int heal : { 480, 480, 320 })
        EXPECT_EQ(state.calcUnitAndAfRecoverAndUpdate(unit(), nullptr, component({ "heal_normal", 2 })), heal);
    EXPECT_FALSE(state.haveBuff(SkillComponentType::BUFF_HEAL));
}

TEST_F(Formulas, SpheresHealByLeaderSkillsAbilitiesAndHealStats)
{
    start({ .units = { "", R"("min_level_heal": -100)" },
        .leaderSkills = { R"("type": "heal_sphere", "value": 7.0, "target_element_list": ["fire"], "trigger_type": "chain", "trigger_min": 10, "trigger_max": 20)",
            R"("type": "heal_sphere", "value": 30.0, "trigger_type": "hp", "trigger_min": 45, "trigger_max": 50)",
            R"("type": "buff_heal", "value": 2.0)" },
        .abilities = { { "heal_sphere", 1, R"("target_element_list": ["water"])" } } });
    buff({ "buff_heal", 1.5 });
    const struct {
        Element sphere;
        // HP is set against a maximum of 2000. At 800 the party is below the range of 45 to 50
        // percent and still gets the 30, just as a chain of 500 is past 20 and still gets the 7.
        int hp, chain, change;
    } cases[] = {
        { Element::FIRE, 1200, 9, 0 },
        { Element::FIRE, 1200, 500, 7 },
        { Element::WATER, 1200, 500, 2 },
        { Element::WATER, 800, 0, 32 },
        { Element::HEAL, 1200, 0, (200 * 2 * 3 / 2 - 100) / 20 },
        { Element::DAMAGE, 800, 0, -20 },
        { Element::DAMAGE, 5, 0, -5 },
        { Element::HEAL, 0, 0, 0 },
    };
    // Water brings 1 from each of the two units. For the heal sphere the buffs raise the positive
    // stat alone, and the -100 is taken off afterwards. Damage stops at 0 HP, and a heal sphere
    // neither revives nor adds to the count.
    for (const auto& [sphere, hp, chain, change] : cases) {
        state.setHp(hp);
        state.setChain(chain);
        state.addSphere(sphere, 0);
        EXPECT_EQ(state.getHp(), hp + change) << static_cast<int>(sphere) << " at " << hp;
    }
    EXPECT_EQ(state.getTotalSphereCount(Element::HEAL), 1);

    // A heal of 10 would give 10 / 20, less than one point, so the minimum of 1 applies.
    start({ .units = { R"("min_level_heal": 10)" } });
    EXPECT_EQ(BikeSphereCalculator::calcHealValueByHealSphere({}, state.getUnits(), {}, {}, {}), 1);
}

TEST_F(Formulas, GaugesFillInThousandthsAndAreKeptInTenths)
{
    start({ .units = { R"("sub_elements": [4])" },
        .abilities = { { "get_extra_sphere", 1.25, R"("target_element_list": ["water", "light"])" } } });
    // The unit's own element fills in full and its second one by half. The ability lifts water to
    // 3 x 1.25 = 3.75, and light to 1.875, which goes up to the next thousandth.
    for (const auto& [sphere, gain] : { std::pair(Element::FIRE, 3.f), { Element::FOREST, 0.f },
             { Element::WATER, 3.75f }, { Element::LIGHT, 1.876f } })
        EXPECT_FLOAT_EQ(BikeSphereCalculator::calcAdditionalActionGauge(unit(), sphere, 3), gain);

    // Gauge and gain each lose what is below a tenth, so 0.25 and 0.375 make 0.2 + 0.3 = 0.5. An
    // attack is due when the sum reaches or passes a multiple of ten: 9.8 to 10.3 does, 10.5 to 11
    // does not.
    const struct {
        float gauge, strength, after;
        bool attacks;
    } cases[] = { { 0.25, 0.375, 0.5, false }, { 9.8f, 0.5, 10.3f, true }, { 10.5, 0.5, 11, false },
        { 19.5, 0.5, 20, true } };
    for (const auto& [gauge, strength, after, attacks] : cases) {
        // The queue is emptied for every case, or the attack of an earlier one would be found
        // again.
        state.getActionQueue().initialize();
        unit()->setActionGaugeValue(gauge);
        state.addSphere(Element::FIRE, strength);
        EXPECT_FLOAT_EQ(unit()->getActionGaugeValue(), after);
        EXPECT_EQ(state.getActionQueue().hasAnyAction(), attacks) << gauge;
    }
    EXPECT_EQ(state.getSpherePercentageForElement(Element::LIGHT), 2);
    EXPECT_EQ(state.getSpherePercentageForElement(Element::DARK), 0);

    // Without agility the gauge never fills, and its percentage has to come out as 0.
    start({ .units = { R"("agility": 0)" } });
    state.addSphere(Element::FIRE, 5);
    EXPECT_FALSE(state.getActionQueue().hasAnyAction());
    EXPECT_EQ(state.getSpherePercentageForElement(Element::FIRE), 0);
}

TEST_F(Formulas, TheLogHasEveryStepOfAHitInOrder)
{
    support::Stage stage;
    start({ .artifacts = { "" } });
    buff({ "buff_attack", 1.5 });
    // Logging is switched on only after the setup, right before the one hit that is to be
    // recorded.
    BikeLoggerManager::getInstance()->setDebug(true);
    EXPECT_EQ(hit({ "attack_normal", 1 }, true), 3000);

    std::string labels;
    // json_object_get lends its results, so the log has to stay alive as long as the loop reads
    // from it.
    const JsonPtr log = support::parseJson(BikeLoggerManager::getInstance()->endBDCH());
    for (json_t* step : json::items(json_object_get(log.get(), "d")))
        labels += std::string(json::text(json_object_get(step, "7"))) + " ";
    // The labels are compared as one string, so a step that is added, left out or moved in the
    // calculation changes it. Step 4 below carries the buff of 1.5.
    EXPECT_EQ(labels, "00 0 1 0 0 2 3 4 7 0 8 9 10 11 12 0 13 14 15 17 18 0 32 35 ");
    EXPECT_THAT(json::dump(log),
        testing::HasSubstr(R"("2":"calcUnitAndAfAttackDamage","3":"damage","4":4,"5":2,"6":"1.500000","7":"4")"));
}

}
