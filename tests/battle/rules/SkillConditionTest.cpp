// Which skills may run, and whose waits they shorten.
#include "game/battle/rules/formulas/BikeDamageCalculator.h"
#include "game/battle/rules/party/BikePartsSkill.h"
#include "game/master/skills/conditions/LeaderSkillConditionMaster.h"
#include "tests/battle/rules/ArenaTest.h"
#include "tests/support/Masters.h"

#include <fmt/format.h>

namespace {

using namespace korvan;
using testing::ElementsAre;

// Asks about skills on behalf of a unit, the first unless told otherwise. One helper tests a
// single effect, the other a whole skill made from several, where one effect can decide for the
// rest.
struct Conditions : ArenaTest {
    bool mayRun(const Effect& effect) { return state.canExecSkill(unit(), component(effect), 1, false); }
    bool mayStart(const std::vector<Effect>& effects)
    {
        return state.canExecSkill(unit(), SkillMaster::get(putSkill(effects)), 1);
    }
};

// Gives the inside of a row without its braces. The last part follows a comma and so must not be
// empty.
std::string compares(
    const char* type, const char* comparison, float value, const char* more = R"("target_type": "self")")
{
    return fmt::format(R"("type": "{}", "value_compare_type": "{}", "value": {}, {})", type, comparison, value, more);
}

TEST_F(Conditions, SkillsLeaderSkillsAndPartsReadTheSameRowsEachInTheirWay)
{
    start({ .units = { R"("element": "Water", "sub_elements": [2, 1])", R"("race_master_id": "2")", "" },
        .enemies = { "", "" } });
    // The fraction puts HP on an edge. It counts as 1499 when compared as a real number, yet as a
    // rate it is still under 50 percent.
    state.setHp(1499.9f);
    state.setChain(10);
    state.setCombo(3);
    state.setTotalPlayTime(20);
    // The party gets the poison and the enemy the weakened attack, so the buff rows below can tell
    // whether the right side is searched.
    curse({ "poison" });
    debuff({ "debuff_attack" });

    const struct {
        Fields row;
        // The first answer holds for skills and leader skills alike, the second for parts. They
        // differ, for example, on an unknown target, which parts let pass, and on team_race_num:
        // skills count two different races in the party, while parts count the one unit of the
        // listed race. The off flag turns the chain row around for skills but not for parts,
        // though it turns current_time around for both.
        bool forSkills, forParts;
    } cases[] = {
        { compares("current_hp", "equal", 1499, R"("target_type": "self", "value_type": "real_number")"), true, true },
        { compares("current_hp", "under", 50, R"("target_type": "self", "value_type": "rate")"), true, true },
        { compares("current_hp", "under", 100, R"("target_type": "enemy", "value_type": "rate")"), false, false },
        { compares("current_hp", "under", 100, R"("target_type": "moon", "value_type": "rate")"), false, true },
        { compares("current_hp", "over", 9999), false, true },
        { compares("max_hp", "over", 0), false, true },
        { compares("chain", "equal", 10.5), false, false },
        { compares("chain", "larger_than_or_equal_to", 10), true, true },
        { compares("chain", "over", 10, R"("condition_off_flag": "off")"), true, false },
        { compares("combo", "less_than_or_equal_to", 3), true, true },
        { compares("current_time", "over", 20, R"("condition_off_flag": "off")"), true, true },
        { compares("num_of_units", "equal", 3), true, true },
        { compares("team_cost", "equal", 12), true, true },
        { compares("team_element_num", "equal", 2), true, true },
        { compares("team_target_element_num", "equal", 4, R"("target_element_list": [1, 2])"), true, true },
        { compares("team_race_num", "equal", 2), true, false },
        { compares("team_race_num", "equal", 1, R"("target_race_master_id_list": ["2"])"), false, true },
        { compares("team_target_race_num", "equal", 2, R"("target_race_master_id_list": ["1"])"), true, true },
        { R"("type": "boss_battle")", false, false },
        { R"("type": "not_boss_battle")", true, true },
        { R"("type": "buff", "target_type": "self", "buff_type": "poison")", true, true },
        { R"("type": "buff", "target_type": "enemy", "buff_type": "poison", "condition_off_flag": "off")", true, true },
        { R"("type": "buff", "target_type": "enemy", "buff_type": "debuff_attack")", true, true },
        { R"("type": "buff", "target_type": "self", "buff_type": "nonsense")", false, false },
        { R"("type": "enemy_element", "target_element_list": [4])", true, true },
        { R"("type": "enemy_element")", false, true },
        { R"("type": "enemy_type", "target_race_master_id_list": ["1"])", false, false },
        { R"("type": "rate", "value": 100)", false, true },
        { R"("type": "rate", "value": 0)", false, false },
    };
    // The same text goes into three tables, so a difference in the answers comes from the reader
    // and not from the row.
    for (const auto& [row, forSkills, forParts] : cases) {
        SCOPED_TRACE(row);
        EXPECT_EQ(
            state.canExecSkillBySkillCondition(SkillConditionMaster::get(put("skill_condition", row))), forSkills);
        EXPECT_EQ(state.canExecLeaderSkillByLeaderSkillCondition(
                      LeaderSkillConditionMaster::get(put("leader_skill_condition", row)), state.getUnits(),
                      state.getBuffs(), enemy()->getBuffs()),
            forSkills);
        // Parts are not asked about a condition directly. The row is listed in a part, which then
        // answers for its conditions.
        const auto skill =
            part(list("bike_parts_skill_condition_master_id_list", put("bike_parts_skill_condition", row)));
        EXPECT_EQ(skill->canExecuteByBikePartsSkillConditions(), forParts);
    }
}

TEST_F(Conditions, LeaderConditionsAnswerWithoutARun)
{
    // No battle has been started, so there is neither a party nor an enemy. Conditions that ask
    // about them have to answer no instead of reaching for what isn't there.
    for (const char* type : { "boss_battle", "enemy_element", "current_hp", "buff" }) {
        const auto row = LeaderSkillConditionMaster::get(put(
            "leader_skill_condition", compares(type, "over", 0, R"("target_type": "enemy", "value_type": "rate")")));
        EXPECT_FALSE(state.canExecLeaderSkillByLeaderSkillCondition(row, {}, {}, {})) << type;
    }
    EXPECT_EQ(state.getFeverSkillRange(), 0);
}

TEST_F(Conditions, AnOffFlagTurnsALeaderSkillOrAnEffectAround)
{
    const Fields longChain = compares("chain", "over", 4);
    const Fields condition = list("leader_skill_condition_master_id_list", put("leader_skill_condition", longChain));
    // Both leader skills share one condition, and the flag turns the second around, so exactly one
    // of them applies at any chain.
    start({ .leaderSkills = { R"("type": "buff_attack", "value": 2.0, )" + condition,
                R"("type": "buff_attack", "value": 3.0, "leader_skill_condition_off_flag": "off", )" + condition } });
    const Fields asked = list("skill_condition_master_id_list", put("skill_condition", longChain));

    for (bool holds : { false, true }) {
        state.setChain(holds ? 25 : 0);
        // The hit is the same both ways. Without a chain the second skill gives 3.0; with a chain
        // of 25 the first gives 2.0 and the chain's own bonus of 1.5 makes up the rest. Were both
        // or neither to apply, the number would be different.
        EXPECT_EQ(hit(), 3000);
        // The same condition on an effect of an ordinary skill, first plain and then turned
        // around.
        EXPECT_EQ(mayStart({ { "attack_fix", 1, asked } }), holds);
        EXPECT_EQ(mayStart({ { "attack_fix", 1, asked + R"(, "skill_condition_off_type": "off")" } }), !holds);
    }
}

TEST_F(Conditions, AnEffectDoesNotRunWhileItsLikeIsThereOrOnItsWay)
{
    // Each obstacle is set up after the effect has been found able to run. It need not be of the
    // same type: buff_combo_value stands in the way of buff_combo_lock.
    const struct {
        const char* type;
        std::function<void()> obstacle;
        // What the check before setup answers with the obstacle in place. It is true where the
        // like is merely queued, and false where it already acts or where the run lacks what the
        // effect needs.
        bool stillPlays;
    } cases[] = {
        { "buff_attack", [&] { buff({ "buff_attack" }); }, false },
        { "buff_combo_lock", [&] { buff({ "buff_combo_value" }); }, false },
        { "self_poison", [&] { curse({ "poison" }); }, false },
        { "debuff_poison", [&] { debuff({ "debuff_poison" }); }, false },
        { "buff_heal", [&] { state.getActionQueue().pushSpSkillAction(unit()); }, true },
        { "item_flight_mini", [&] { state.getActionQueue().pushSpSkillAction(unit()); }, true },
        { "item_flight_mini", [&] { state.enqueueItemSkill(SkillComponentType::ITEM_FLIGHT, 0, nullptr); }, true },
        { "item_flight", [&] { state.setFlying(true); }, false },
        { "item_magnet", [&] { state.setMagnet(true); }, false },
        { "item_invincible", [&] { state.setInvincible(true); }, false },
        { "item_invincible2", [&] { state.setEternalInvincible(true); }, false },
        { "item_fever", [&] { state.setFever(true); }, false },
        { "item_chain_up", [&] { curse({ "chain_lock" }); }, false },
        { "item_chain_down", [&] { state.setChain(4); }, false },
        { "item_restore_fever", [&] { state.setChain(20); }, false },
        { "item_skill_wait_down_all", [&] { unit()->setSkillWait(0); }, false },
        { "sphere_change", [&] { state.setFixedSphereElement(Element::FIRE, 5); }, false },
    };
    // The unit's own skill heals and flies, so pushing it into the queue puts the likes of
    // buff_heal and item_flight_mini on their way.
    start({ .units = { skilled({ { "buff_heal" }, { "item_flight" } }) } });
    for (const auto& [type, obstacle, stillPlays] : cases) {
        // Starts the battle over for each case, so that the obstacle of one case doesn't block the
        // next.
        state.initializeQuest(state.getQuest(), false);
        state.prepareNextBattle(false);
        // A chain of 15 can pay the 5 that item_chain_down takes, while the obstacle's 4 cannot.
        // It also lies below the threshold of 20, which leaves item_restore_fever something to
        // restore until its obstacle raises the chain to 20.
        state.setChain(15);
        state.setUsedFeverThreshold(20);
        EXPECT_TRUE(mayRun({ type, 5 })) << type;
        obstacle();
        EXPECT_FALSE(mayRun({ type, 5 })) << type;
        EXPECT_EQ(state.canExecSkillBeforeSetup(unit(), component({ type, 5 }), 1, false), stillPlays) << type;
    }
    // The last case fixed the spheres for 5, so once that time has passed no element may be left.
    pass(5);
    EXPECT_EQ(state.getFixedSphereElement(), BikeState::NO_ELEMENT);
}

TEST_F(Conditions, SomeEffectsStackInRoomsAndSomeNeedSomethingToChange)
{
    // The first unit carries buff_attack in its multi skill and the second has none, which is the
    // difference the two checks of that effect rest on.
    start({ .units = { text("multi_skill_master_id", putSkill({ { "buff_attack" } })), "" },
        .isMultiplay = true,
        .raidAttributes = { "" } });
    buff({ "buff_attack" });
    debuff({ "debuff_decline" });
    EXPECT_TRUE(mayRun({ "buff_attack" }));
    // The same buff is already there, and for a unit without the multi skill it stays an obstacle,
    // even in a room.
    EXPECT_FALSE(state.canExecSkill(unit(1), component({ "buff_attack" }), 1, false));
    EXPECT_TRUE(mayRun({ "debuff_decline" }));

    // Having a time left is not enough. Agility and the chain lock both run for 9 seconds, yet
    // they give these items nothing to change.
    buff(forSeconds(9, "buff_agility"));
    curse(forSeconds(9, "chain_lock"));
    for (const char* type : { "item_flactuate_buff_period_value", "item_flactuate_debuff_period_ratio",
             "item_flactuate_buff_count_value", "item_soul_gauge_up" })
        EXPECT_FALSE(mayRun({ type })) << type;
    // Now there is a timed buff, a timed ailment and a buff with counted uses, one for each of the
    // three items asked about again.
    buff(forSeconds(9, "buff_heal"));
    curse(forSeconds(9, "poison"));
    buff(forUses(2, "buff_damage_cut"));
    for (const char* type :
        { "item_flactuate_buff_period_value", "item_flactuate_debuff_period_ratio", "item_flactuate_buff_count_value" })
        EXPECT_TRUE(mayRun({ type })) << type;
}

TEST_F(Conditions, ASkillNeedsOneEffectThatRunsAndAllOfItsPrice)
{
    start();
    buff({ "buff_attack" });
    debuff({ "debuff_slow" });
    // The buff is already there, so the skill's one effect has nothing to do and the skill doesn't
    // start.
    EXPECT_FALSE(mayStart({ { "buff_attack" } }));
    // The blocked buff doesn't matter here, as another effect can run.
    EXPECT_TRUE(mayStart({ { "buff_attack" }, { "attack_fix" }, { "item_fever" } }));
    // Not every blocked effect is passed over like buff_attack. A slow that is already on the
    // enemy stops the whole skill, although its attack could run.
    EXPECT_FALSE(mayStart({ { "debuff_slow" }, { "attack_fix" } }));
    // A fresh run has no chain, so the price of 1 can't be paid and the attack is held back too.
    EXPECT_FALSE(mayStart({ { "attack_fix" }, { "item_chain_down", 1 } }));
    // With this set, item_fever bars the skill it belongs to, although the same pair of effects
    // was no hindrance above.
    state.setIsEnemySkillStageParts(true);
    EXPECT_FALSE(mayStart({ { "attack_fix" }, { "item_fever" } }));
}

TEST_F(Conditions, AProhibitedSkillWaitsUntilTheProhibitionIsLifted)
{
    start();
    const auto skill = SkillMaster::get(putSkill({ { "attack_fix" } }));
    // The prohibition names the skill by its generated id, so the skill has to be put first.
    // Doubled braces are how fmt writes a single one.
    support::Masters::put(
        "skill_prohibition", fmt::format(R"([{{ "id": "storm", "prohibited_skills": ["{}"] }}])", skill->getID()));
    // The first round lifts a prohibition that was not there, which must change nothing. The last
    // one shows that lifting undoes the second.
    for (const bool isProhibited : { false, true, false }) {
        if (isProhibited)
            state.addProhibitedSkillByType("storm");
        else
            state.removeProhibitedSkillByType("storm");
        EXPECT_NE(state.canExecSkill(unit(), skill, 1), isProhibited);
    }
}

TEST_F(Conditions, WaitsShortenByRoleAndByRaceAndElementTogether)
{
    // Three units and a supporter, so there are four waits to read. The third unit alone has both
    // race 2 and element 2.
    start({ .units = { "", R"("element": "Water")", R"("race_master_id": "2", "sub_elements": [2])" },
        .supporterSkills = { "" } });
    // Every wait starts at 5 again, and the result has one digit for each member, the leader first
    // and the supporter last. "3555" thus means that the leader alone waits 2 less.
    auto waitsAfter = [&](const std::function<void()>& shorten) {
        for (const auto& member : state.getUnits())
            member->setSkillWait(5);
        shorten();
        std::string waits;
        for (const auto& member : state.getUnits())
            waits += std::to_string(member->getSkillWait());
        return waits;
    };
    const std::array<const char*, 3> cases[] = {
        { "item_skill_wait_down_all", "", "3333" },
        { "item_skill_wait_down_leader", "", "3555" },
        { "item_skill_wait_down_supporter", "", "5553" },
        { "item_skill_wait_down_member", "", "5335" },
        { "item_skill_wait_down_all", R"("target_element_list": [2], "target_race_master_id_list": ["2"])", "5535" },
        { "item_skill_wait_down_all", R"("target_element_list": [6])", "5555" },
    };
    for (const auto& [type, targets, waits] : cases) {
        EXPECT_EQ(waitsAfter([&] { state.skillWaitDownBySkill(component({ type, 0, targets }), 2); }), waits);
        // The part's 2.5 has to give the same waits as the skill's 2: the fraction is dropped and
        // 5 becomes 3.
        const Fields row = text("type", type) + R"(, "value": 2.5)" + (*targets ? ", " : "") + targets;
        EXPECT_EQ(waitsAfter([&] { state.skillWaitDownByBikePartsSkill(part(row)); }), waits);
    }
    // A unit with no uses left is passed over, so its 5 stays while the item takes 1 from the
    // others.
    unit(1)->setRemainingSkillCount(0);
    EXPECT_EQ(waitsAfter([&] { state.skillWaitDownByItem(); }), "4544");
}

}
