// How effects come, take part in actions, and go.
#include "game/battle/rules/buffs/BikeFieldBuff.h"
#include "game/battle/rules/buffs/BikeSkillLockBuff.h"
#include "game/battle/rules/party/BikeAf.h"
#include "game/userdata/units/Artifact.h"
#include "tests/battle/rules/ArenaTest.h"

namespace {

using namespace korvan;
using testing::ElementsAre;
using testing::IsEmpty;

struct Buffs : ArenaTest {
    // Every test begins in a default arena. A test that needs other rows calls start again with
    // its own.
    Buffs() { start(); }
};

// A newcomer takes the place of its like and goes to the end of the list. Attack buffs are told
// apart by their holder and by whether they are shared, while for agility the holder does not
// matter. The combo kinds count as one, so a lock ousts a value of the same holder and leaves the
// other holder's value alone.
TEST_F(Buffs, ANewOneReplacesOnlyItsLike)
{
    buff({ "buff_attack", 2 });
    const auto shared = buff({ "buff_attack", 2 }, -1, true);
    const auto others = buff({ "buff_attack", 2 }, 2, true);
    const auto own = buff({ "buff_attack", 3 });
    buff({ "buff_agility", 2 }, 2);
    const auto agility = buff({ "buff_agility", 3 });
    const auto othersCombo = buff({ "buff_combo_value", 2 }, 2);
    buff({ "buff_combo_value", 2 });
    const auto combo = buff({ "buff_combo_lock", 2 });
    // Own poison and an enemy's compete for one place. The enemy's 9 ousts the own 5, and the own
    // 1 that follows is not taken in.
    buff({ "self_poison", 5 });
    const auto poison = curse({ "poison", 9 });
    buff({ "self_poison", 1 });

    EXPECT_THAT(state.getBuffs(), ElementsAre(shared, others, own, agility, othersCombo, combo, poison));
}

TEST_F(Buffs, TheShorterDeathTimerStaysAndAnEnemysAlways)
{
    // The own 9 gives way to 5, and the enemy's 7 is refused because it is longer. The enemy's 3
    // then takes the place, and even a shorter own timer of 1 cannot win it back.
    buff(forSeconds(9, "self_death_timer"));
    const auto shorter = buff(forSeconds(5, "self_death_timer"));
    curse(forSeconds(7, "death_timer"));
    EXPECT_THAT(state.getBuffs(), ElementsAre(shorter));

    const auto enemys = curse(forSeconds(3, "death_timer"));
    buff(forSeconds(1, "self_death_timer"));
    std::vector<int> shown;
    BikeBuffs finished;
    state.setDeathTimerUpdatedCallback([&](int seconds) { shown.push_back(seconds); });
    state.setDeathTimerFinishedCallback([&](auto timer) { finished.push_back(timer); });

    pass(3);
    EXPECT_THAT(state.getBuffs(), ElementsAre(enemys));
    pass(0.25);
    EXPECT_THAT(shown, ElementsAre(2, 1, 0));
    EXPECT_THAT(finished, ElementsAre(enemys));
}

TEST_F(Buffs, AHitUsesAllOwnBuffsButOnlyTheBestSharedOne)
{
    // One hit multiplies the own 2 with a single shared buff: 1000 x 2 x 1.5 = 3000, then 1000 x 2
    // x 1.25 = 2500 once the stronger is spent, then the bare 1000. The 9 for water neither counts
    // for this unit nor keeps the 1.5 from being the best.
    const auto weaker = buff(forUses(1, "buff_attack", 1.25), 2, true);
    const auto stronger = buff(forUses(1, "buff_attack", 1.5), 3, true);
    buff(forUses(2, "buff_attack", 2));
    const auto aside = buff({ "buff_attack", 9, FOR_WATER }, 4, true);
    EXPECT_FALSE(weaker->checkiIsAvailable(state.getBuffs()));
    EXPECT_TRUE(stronger->checkiIsAvailable(state.getBuffs()));

    // A fixed attack must not use up any buff, or the 3000 that follows would come out lower.
    EXPECT_EQ(hit({ "attack_fix", 5 }), 5);
    for (int damage : { 3000, 2500, 1000 })
        EXPECT_EQ(hit(), damage);
    EXPECT_THAT(state.getBuffs(), ElementsAre(aside));

    // The value of a cut is the share that is left, so the lower one is better, and between equals
    // the first wins. That gives 1000 x 0.25 x 0.5 = 125, then 250 by the tie alone, 500 by the
    // shallower one, and the full 1000.
    const auto deeper = buff(forUses(1, "buff_damage_cut", 0.25), 2, true);
    const auto tie = buff(forUses(1, "buff_damage_cut", 0.25), 3, true);
    const auto shallower = buff(forUses(1, "buff_damage_cut", 0.5), 4, true);
    buff(forUses(1, "buff_damage_cut", 0.5));
    EXPECT_TRUE(deeper->checkiIsAvailable(state.getBuffs()));
    EXPECT_FALSE(tie->checkiIsAvailable(state.getBuffs()));
    EXPECT_FALSE(shallower->checkiIsAvailable(state.getBuffs()));
    for (int damage : { 125, 250, 500, 1000 })
        EXPECT_EQ(suffer(), damage);
}

TEST_F(Buffs, OnlyTheComboBuffThatDoesMostTakesPart)
{
    start({ .leaderSkills = {
                R"("type": "buff_attack_ratably", "trigger_type": "combo", "sub_value_list": [1, 25, 2, 900])" } });
    const BikeBuffs combos = { buff(forUses(9, "buff_combo_value", 25), 1), buff(forUses(9, "buff_combo_ratio", 4), 2),
        buff(forUses(9, "buff_combo_lock", 75), 3) };
    // The hit itself raises the combo first. With the ratio of 4 a combo is worth 25 x 4 = 100
    // percent, against 50 with the value and 75 with the lock. The third hit stays at 3000 because
    // the skill counts two combos at most, until the limit buff below adds one.
    for (int damage : { 2000, 3000, 3000 })
        EXPECT_EQ(hit(), damage);
    EXPECT_EQ(combos[0]->getUseCount() + combos[2]->getUseCount(), 0);

    buff({ "buff_combo_limit_value", 1 });
    for (int damage : { 4000, 4000 })
        EXPECT_EQ(hit(), damage);
}

TEST_F(Buffs, AMissOrABlockCostsOnlyTheAttackersBuffs)
{
    buff(forUses(1, "buff_attack", 2));
    const auto cut = buff(forUses(1, "buff_damage_cut", 0.5));
    const auto exposed = debuff(forUses(1, "debuff_defense", 0.5));
    const auto shield = enemyBuff({ "shield", 500 });
    const auto rage = enemyBuff(forUses(1, "attack_up", 2));
    enemyBuff(forUses(1, "critical_ratio_up"));

    EXPECT_EQ(state.calcUnitAndAfAttackDamageAndUpdate(
                  unit(), nullptr, enemy(), component({ "attack_normal", 1 }), 0, true, false),
        0);
    EXPECT_EQ(state.calcEnemyAttackDamageAndUpdate(enemy(), enemySkill({ "attack_normal", 1 }), 0, false, true, false,
                  false, SkillValueType::UNKNOWN, 0),
        0);
    // The party's attack buff and the enemy's critical buff are spent and gone, while the cut, the
    // weakened defence and the shield were not touched. The rage is spent as well but still
    // listed, which is why it is asked whether it has expired.
    EXPECT_THAT(state.getBuffs(), ElementsAre(cut));
    EXPECT_THAT(enemy()->getBuffs(), ElementsAre(exposed, shield, rage));
    EXPECT_TRUE(rage->isExpired());
    EXPECT_EQ(shield->getShieldValue(), 500);
}

TEST_F(Buffs, AShieldTakesHitsWithoutDefenceUntilItBreaks)
{
    start({ .enemies = { R"("defense": 100)" } });
    const auto shield = enemyBuff({ "shield", 1500 });
    // The blow that breaks the shield keeps its full 1000 although only 500 were left to take. The
    // defence counts again from the next hit: 1000 - 100 = 900.
    EXPECT_EQ(hit(), 1000);
    EXPECT_EQ(shield->getShieldValue(), 500);
    EXPECT_TRUE(enemy()->getApplyShield());
    EXPECT_EQ(hit(), 1000);
    EXPECT_THAT(enemy()->getBuffs(), IsEmpty());
    EXPECT_EQ(hit(), 900);
}

TEST_F(Buffs, PoisonIsEasedByEachUnitAndPartAndSurvivesItsCallback)
{
    start({ .units = { "", "" }, .abilities = { { "ease_poison_damage", 0.5 } } });
    part(R"("type": "ease_poison_damage", "value": 50)");
    // One tick is 2000 x 0.125 = 250. Each of the two units halves it and the part does so again,
    // which leaves 31.25, cut to 31.
    curse({ "poison", 0.125, R"("value_type": "rate_by_max_hp")" });
    buff({ "buff_attack", 2 });
    // The callback empties the list of buffs in the middle of the tick, so the update must not
    // rely on that list staying as it was. Only the first of the three seconds hurts.
    state.setPoisonProgressionCallback([&] { state.removeDebuffByEsuna(), state.removeBuffByDespel(); });

    pass(3);
    EXPECT_EQ(state.getHp(), 2000 - 31);
    EXPECT_TRUE(state.getDamageRecieved());
    EXPECT_THAT(state.getBuffs(), IsEmpty());
}

TEST_F(Buffs, TheCapOnHpGoesWithItsDebuffHoweverThatGoes)
{
    const std::function<void(std::shared_ptr<BikeBuff>)> ends[] = {
        [&](auto) { pass(2); },
        [&](auto) { state.removeDebuffByEsuna(); },
        [&](auto) { state.removeBuff(EnemySkillType::MAX_HP_LIMIT); },
        [&](auto limit) { limit->update(2), state.removeBuffIfExpired(limit); },
        [&](auto) { state.retryQuest(false, 0); },
    };
    for (const auto& end : ends) {
        // Only the first debuff is handed to updateLimitedMaxHp. Its successor takes over the cap
        // of 1000 - 300 = 700, which must hold until the successor goes.
        state.updateLimitedMaxHp(curse(forSeconds(2, "max_hp_limit", 300)));
        const auto successor = curse(forSeconds(2, "max_hp_limit", 300));
        EXPECT_EQ(state.getLimitedMaxHp(), 700);
        EXPECT_EQ(state.getHp(), 700);
        end(successor);
        EXPECT_EQ(state.getLimitedMaxHp(), 1000);
    }

    // Five times the maximum would push HP below zero, so it stops at 1 and the bar covers 999 of
    // 1000.
    state.updateLimitedMaxHp(curse({ "max_hp_limit", 5, RATE }));
    EXPECT_EQ(state.getHp(), 1);
    EXPECT_FLOAT_EQ(state.calcMaxHpLimitBarValue(), 99.9f);
}

TEST_F(Buffs, AGeneratedArtifactWithstandsADispelAndGoesWithItsBuff)
{
    const auto lendArtifactWith = [&](const Effect& gift) {
        const auto lent = std::make_shared<BikeAf>(Artifact::create(put("artifact", "")), 0);
        lent->setIsGenerateAf(true);
        state.addAfFromGenerateAf(lent);
        state.addBuff(BikeBuff::createBikeBuffByAf(0, component(gift), 1, -1, false, true, true, 0));
    };
    lendArtifactWith(forSeconds(3, "buff_heal"));
    const auto agility = buff({ "buff_agility", 2 });
    buff({ "buff_attack", 2 });

    // The attack buff falls to the dispel, while the agility buff and the lent heal stay.
    state.removeBuffByDespel();
    pass(1);
    EXPECT_EQ(state.getGenerateAfRemainTime(), 2);
    pass(2);
    EXPECT_THAT(state.getAfs(), IsEmpty());
    EXPECT_THAT(state.getBuffs(), ElementsAre(agility));

    lendArtifactWith(forUses(1, "buff_attack"));
    hit();
    pass(1);
    EXPECT_THAT(state.getAfs(), IsEmpty());

    // Being replaced ends a lent buff too, and the artifact leaves at once, without a second
    // passing.
    lendArtifactWith(forSeconds(9, "buff_heal"));
    const auto successor = buff({ "buff_heal", 2 });
    EXPECT_THAT(state.getAfs(), IsEmpty());
    EXPECT_THAT(state.getBuffs(), ElementsAre(agility, successor));
}

TEST_F(Buffs, SkillLocksMergeAndRunOutByPosition)
{
    const auto lock =
        std::dynamic_pointer_cast<BikeSkillLockBuff>(curse({ "skill_lock", 0, "", { 0, 2 }, "action", 2 }));
    // This lock is merged into the first one, so the old pointer stays valid for the rest of the
    // test. Position 2 now runs by seconds and reports -1 uses, position 3 joins, and position 0
    // keeps its two uses.
    curse({ "skill_lock", 0, "", { 2, 3 }, "second", 1 });
    EXPECT_THAT(state.getBuffs(), ElementsAre(lock));
    EXPECT_THAT(lock->getUnitDeckPosIndexList(), ElementsAre(0, 2, 3));
    EXPECT_TRUE(lock->use(0));
    EXPECT_FALSE(lock->use(1));
    EXPECT_EQ(lock->getRemainCount(0), 1);
    EXPECT_EQ(lock->getRemainCount(2), -1);
    EXPECT_FALSE(state.canExecSkill(unit(), component({ "attack_normal" }), 1, false));
    EXPECT_TRUE(state.canExecSkill(nullptr, component({ "attack_normal" }), 1, false));

    const auto restored = std::dynamic_pointer_cast<BikeSkillLockBuff>(BikeBuff::createFromJson(lock->toJson().get()));
    ASSERT_TRUE(restored);
    EXPECT_EQ(restored->toString(), lock->toString());

    pass(1);
    EXPECT_THAT(lock->getUnitDeckPosIndexList(), ElementsAre(0));
    lock->use(0);
    pass(0.25);
    EXPECT_THAT(state.getBuffs(), IsEmpty());
}

TEST_F(Buffs, EachMakerFillsInWhatItsKindNeeds)
{
    EXPECT_EQ(curse({ "poison", 0.25, RATE })->getValue(), 250);
    EXPECT_THAT(curse({ "debuff_attack" })->getTargetElementList(), ElementsAre(Element::RAINBOW));
    EXPECT_THAT(enemyBuff({ "counter_attack", 1, "", { 30 } })->getSubValueList(), ElementsAre(30, 30));
    EXPECT_THAT(enemyBuff({ "counter_attack" })->getSubValueList(), ElementsAre(0));
    EXPECT_TRUE(buff({ .type = "buff_heal", .period = "one_shot" })->isExpired());
    EXPECT_EQ(BikeBuff::createBikeBuffByRaid(component({ "debuff_slow", 2 }), 7, false)->getValue(), 0);
    // The haste is the reciprocal of the delay, 1 / 0.5 = 2. A delay of 0 gives 1 instead of a
    // division by zero.
    for (const auto& [value, haste] : { std::pair(0.5f, 2.f), { 0.f, 1.f } })
        EXPECT_EQ(BikeBuff::createBikeBuffByConvertSkill(component({ "debuff_delay", value }), 1, EnemySkillType::HASTE)
                      ->getValue(),
            haste);

    const auto demerit = buff({ "self_attack_down", 0.5, R"("target_race_master_id_list": ["1"], "description": "Ow")",
                                  { 1, 2 }, "action", 3 },
        2);
    // One use is spent before the round trip through JSON, so the copy is compared in a state that
    // differs from a fresh buff.
    demerit->use();
    EXPECT_TRUE(demerit->is(EnemySkillType::DEBUFF_ATTACK) && demerit->is(SkillComponentType::UNKNOWN));
    EXPECT_EQ(demerit->getBuffType(), BuffType::DEBUFF);
    EXPECT_EQ(BikeBuff(demerit->toJson().get()).toString(), demerit->toString());
}

TEST_F(Buffs, AFieldLastsItsSecondsAndMakesSpheresAndTrapsHurt)
{
    field({ "field_sphere_damage", 0.125, RATE, {}, "second", 2 });
    // An attack is no field effect, so the field in force stays and two spheres cost 2 x 125.
    field({ "attack_normal" });
    state.dealsDamageBySphere(2);
    EXPECT_EQ(state.getHp(), 750);
    EXPECT_EQ(
        BikeFieldBuff::create(state.getFieldBuff()->toJson().get())->toString(), state.getFieldBuff()->toString());
    pass(2);
    EXPECT_FALSE(state.getFieldBuff());

    // A field counted in uses is not worn down by seconds. It is still there for the collision:
    // 750 - 400 = 350.
    field(forUses(1, "field_trap_damage", 400));
    pass(2);
    state.addDamageByCollision(1);
    EXPECT_EQ(state.getHp(), 350);
}

}
