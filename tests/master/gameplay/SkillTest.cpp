/*
 * Checks how skills of units, leaders, artifacts and bike parts turn table rows into effects.
 * Skill and leader skill rows come in two forms: one lists components by id, the other holds a
 * single effect in the row itself and is translated into the same components, so code that uses
 * them need not tell the forms apart. Other tests follow skills through the artifacts they
 * generate to collect assets and features. References without a row are dropped in most lists, but
 * the conditions of bike parts keep a null in their place.
 */
#include "game/master/bikes/BikePartsSkillMaster.h"
#include "game/master/skills/LeaderSkillMaster.h"
#include "game/master/skills/SkillMaster.h"
#include "game/master/skills/SkillProhibitionMaster.h"
#include "game/master/units/ArtifactMaster.h"
#include "tests/master/gameplay/Gameplay.h"

namespace {

using namespace korvan;

TEST(LevelTables, ReadKeysAsNumbersAndValuesStrictly)
{
    // The two levels differ in how the numbers are written: level 7 has a fractional value and a
    // whole period, level 8 the reverse.
    Masters::put("skill_power_growth", R"([{ "id": "1", "level_table": {
        "07": { "value": 12.5, "period": 3, "sub_value_list": [1, 2.5] }, "8": { "value": 12, "period": 3.0 } } }])");
    const auto table = SkillPowerGrowthMaster::get("1");
    // The key "07" is read as a number, so leading zeros do not matter.
    EXPECT_EQ(table->findLevel(7)->getValue(), 12.5f);
    EXPECT_THAT(table->findLevel(7)->getSubValueList(), ElementsAre(1, 2.5f));
    // The value must be written as a fraction and the period as a whole number. 12 and 3.0 are
    // each of the other kind and read as 0. The list above is more lenient and takes the whole
    // number 1.
    EXPECT_EQ(table->findLevel(8)->getValue(), 0);
    EXPECT_EQ(table->findLevel(8)->getPeriod(), 0);
    EXPECT_FALSE(table->findLevel(9));
    // An unknown id gives an object with an empty table, so the table can be read without a null
    // check.
    EXPECT_THAT(SkillPowerGrowthMaster::get("unknown")->getLevelTable(), IsEmpty());
}

TEST(SkillMaster, MarksOnlyTheFirstEffectOfANormalAttack)
{
    Masters::put(
        "skill_component", R"([{ "id": "a", "type": "attack_normal" }, { "id": "h", "type": "heal_by_damage" }])");
    // "3" and "03" are different ids here, since ids are texts and not numbers.
    Masters::put("skill", R"([{ "id": "3", "skill_component_master_id_list": ["a", "lost", "h"] },
        { "id": "03", "skill_component_master_id_list": ["a"], "composable_skill_master_ids": ["3"] },
        { "id": "10", "skill_component_master_id_list": ["h"] }])");

    const auto marks = [](const char* id) {
        return each(SkillMaster::get(id)->getSkillComponentMasterList(), &SkillComponentMaster::isNormalAttack);
    };
    // "lost" has no row, so two effects remain of three.
    EXPECT_THAT(marks("3"), ElementsAre(true, false));
    // The same component "a" is marked in skill "3" but not here. The mark therefore depends on
    // the skill, and must not be kept on a component that both would share.
    EXPECT_THAT(marks("03"), ElementsAre(false));
    EXPECT_TRUE(SkillMaster::get("3")->isContinuousSkill());
    EXPECT_FALSE(SkillMaster::get("10")->isContinuousSkill());
    // What sets "03" apart from "3" here is its list of composable skills.
    EXPECT_TRUE(SkillMaster::get("03")->isSkillSphere());
    EXPECT_FALSE(SkillMaster::get("3")->isSkillSphere());
    EXPECT_FALSE(SkillMaster::get("3")->getSkillWaitGrowthMaster());
}

// Type, effect, period type, value x period, aimed elements, and the sounds at subject and target.
std::string describe(const std::shared_ptr<SkillComponentMaster>& effect)
{
    // The effect needs a power table with a level 1, because the result is used without a check.
    const auto* numbers = effect->getSkillPowerGrowthMaster()->findLevel(1);
    return fmt::format("{} e{} p{} {}x{} aim{} s{}{}", int(effect->getType()), int(effect->getEffectType()),
        int(effect->getPeriodType()), numbers->getValue(), numbers->getPeriod(), effect->getTargetElementList().size(),
        effect->getSoundSubjectPathList().size(), effect->getSoundTargetPathList().size());
}

TEST(SkillMaster, TranslatesRowsOfTheSingleEffectForm)
{
    Masters::put("skill_power_growth", R"([{ "id": "p", "level_table": {
        "1": { "value": 30.0, "sub_value_list": [5], "period": 4, "wait": 9 }, "2": { "value": 40.0 } } }])");
    // A joined type becomes two components. In the attack_normal pairs the attack takes the value
    // 30 and the aim, and the second effect takes the sub value 5 without an aim. In
    // attack_fix_and_buff_attack the buff comes first, with 5, the period of 4 and the aim, while
    // the attack keeps 30. Heals play their sound at the subject and attacks at the target.
    // attack_by_max_hp has no translation and gives no component.
    const struct {
        const char* type;
        const char* effect;
        std::vector<std::string> components;
        bool isContinuous;
    } cases[] = {
        { "heal_fix", "leader_only", { "2001 e7 p1 30x4 aim1 s10" }, false },
        { "attack_fix2", "bullet_and_target_sequential", { "1004 e0 p1 30x4 aim1 s01" }, false },
        { "item_chain_up", "none", { "5005 e10 p1 30x4 aim1 s00" }, false },
        { "sphere_change", "field", { "6000 e0 p1 30x4 aim1 s00" }, false },
        { "attack_normal_and_heal_fix", "jump_and_bullet_and_target",
            { "1000 e2 p0 30x0 aim1 s01", "2001 e7 p0 5x0 aim0 s00" }, true },
        { "attack_normal_and_risk_by_subject_hp", "", { "1000 e1 p0 30x0 aim1 s01", "7001 e7 p0 5x0 aim0 s00" }, true },
        { "attack_fix_and_buff_attack", "", { "3000 e7 p1 5x4 aim1 s00", "1001 e1 p0 30x0 aim0 s01" }, false },
        { "attack_by_max_hp", "", {}, false },
    };
    for (const auto& [type, effect, components, isContinuous] : cases) {
        // Each pass replaces skill "1", so the lookup below must return the new row and not the
        // one from the pass before.
        Masters::put("skill",
            fmt::format(R"([{{ "id": "1", "type": "{}", "effect_type": "{}", "period_type": "second",
            "skill_power_growth_master_id": "p", "target_element_list": [2], "sound_path_list": ["hit.ogg"] }}])",
                type, effect));
        const auto skill = SkillMaster::get("1");
        EXPECT_EQ(each(skill->getSkillComponentMasterList(), describe), components) << type;
        EXPECT_EQ(skill->isContinuousSkill(), isContinuous) << type;
        // In this form the wait comes from the power table, as the row names no wait table of its
        // own.
        EXPECT_EQ(skill->getSkillWaitGrowthMaster()->findLevel(1)->getWait(), 9);
    }
}

TEST(SkillMaster, GathersTheAssetsOfArtifactsThatGenerateOneAnother)
{
    // The rows form a ring: skill 20 generates artifact 5, whose skill 21 generates artifact 6,
    // whose skill is 20 again. Collecting has to stop at what it has already visited, or it would
    // not end. "none" names no artifact and adds nothing.
    Masters::put("skill_component", R"([
        { "id": "a", "type": "generate_af", "sub_value_string_list": ["5", "combo"],
            "qav_subject_path_list": ["a.qav"] },
        { "id": "b", "type": "generate_af", "sub_value_string_list": ["6"], "effect_type": "field",
            "sound_target_path_list": ["b.ogg"] },
        { "id": "none", "type": "generate_af" }, { "id": "combo", "type": "buff_combo_start" }])");
    Masters::put("skill", R"([{ "id": "20", "skill_component_master_id_list": ["a", "none"] },
        { "id": "21", "skill_component_master_id_list": ["b"] }])");
    Masters::put("artifact", R"([{ "id": "5", "rarity": 4, "element": "Water", "skill_master_id": "21" },
        { "id": "6", "rarity": 2, "skill_master_id": "20" }])");

    // Ids are padded to four digits in the paths, 5 to 0005. Artifact 6 has no element and so
    // brings images but no circle.
    EXPECT_THAT(assetsOf(SkillMaster::get("20")),
        UnorderedElementsAre("a.qav", "b.ogg", "artifact/image/big/big0005.png", "artifact/image/frame/face0005.png",
            "artifact/image/big/big0006.png", "artifact/image/frame/face0006.png",
            "common/Artifact/Artifact04/Artifact04Water/Artifact04WaterFront.qav"));
    // Entering the ring at another point must give the same set.
    EXPECT_EQ(assetsOf(ArtifactMaster::get("6")), assetsOf(SkillMaster::get("20")));
    EXPECT_THAT(featuresOf(ArtifactMaster::get("5")), ElementsAre(38, 53, 55));
}

TEST(ArtifactMaster, HasTwoCirclesAtTheHighestRarityAndNoneWithoutABaseElement)
{
    Masters::put("artifact",
        R"([{ "id": "1", "rarity": 5, "element": "Dark" }, { "id": "2", "rarity": 3, "element": "Heal" }])");
    // Rarity 5 has a front and a back circle, whereas the artifact of rarity 4 above brought just
    // a front.
    EXPECT_THAT(ArtifactMaster::get("1")->getMagicCirclePath(),
        Pair(testing::EndsWith("Artifact05DarkFront.qav"), testing::EndsWith("Artifact05DarkBack.qav")));
    // Heal is not a base element, and the answer is a pair of empty paths.
    EXPECT_THAT(ArtifactMaster::get("2")->getMagicCirclePath(), Pair("", ""));
}

TEST(LeaderSkills, DropWhatNamesNothingAndDefaultTheirTriggerRange)
{
    Masters::put("race", R"([{ "id": "1" }])");
    Masters::put("leader_skill_condition", R"([{ "id": "c" }])");
    // The first row gives its minimum as text and has no maximum; the second gives both as
    // numbers.
    Masters::put("leader_skill_component", R"([{ "id": "1", "trigger_type": "no_chain", "trigger_min": "3",
        "target_race_id_list": ["1", "2"], "leader_skill_condition_master_id_list": ["lost", "c"] },
        { "id": "2", "trigger_min": 0, "trigger_max": 2.5 }])");

    const auto open = LeaderSkillComponentMaster::get("1");
    EXPECT_EQ(open->getTriggerType(), LeaderSkillTriggerType::NO_CHAIN);
    // The text "3" does not count as a number, so the default applies. That is the smallest
    // positive normal float, not the most negative one, so 0 lies outside the default range.
    EXPECT_EQ(open->getTriggerMin(), 1.17549435e-38f);
    EXPECT_EQ(open->getTriggerMax(), 3.40282347e+38f);
    // Race "2" and the condition "lost" have no rows, so one entry is left of each pair.
    EXPECT_THAT(open->getTargetRaceIdList(), ElementsAre("1"));
    EXPECT_EQ(open->getLeaderSkillConditionMasterList().size(), 1u);
    // A stored 0 is a real limit and is not replaced by the default.
    EXPECT_EQ(LeaderSkillComponentMaster::get("2")->getTriggerMin(), 0);
    EXPECT_EQ(LeaderSkillComponentMaster::get("2")->getTriggerMax(), 2.5f);
}

TEST(LeaderSkills, TranslateRowsOfTheSingleEffectForm)
{
    Masters::put("leader_skill", R"([
        { "id": "pair", "type": "buff_heal_and_max_hp", "sub_value_list": [10, 20], "trigger_type": "hp",
            "trigger_min": 50 },
        { "id": "short", "type": "buff_attack_and_heal", "sub_value_list": [10], "trigger_min": 0 },
        { "id": "one", "type": "invincible", "value": 1.5, "sub_value_list": [3], "trigger_type": "no_chain",
            "trigger_min": 1 },
        { "id": "new", "type": "change_chain_limit" }])");
    // Each effect is put into one line of text, so a failing match shows what differs.
    const auto effects = [](const char* id) {
        return each(LeaderSkillMaster::get(id)->getLeaderSkillComponentList(), [](const auto& effect) {
            return fmt::format("{}={} subs{} trigger{}>{}", int(effect->getType()), effect->getValue(),
                effect->getSubValueList().size(), int(effect->getTriggerType()), effect->getTriggerMin());
        });
    };
    // A joined type spreads its sub values over its parts in order, 10 and then 20, and both parts
    // get the same trigger.
    EXPECT_THAT(effects("pair"), ElementsAre("4000=10 subs0 trigger1>50", "3000=20 subs0 trigger1>50"));
    // The second part has no sub value left and gets 0; the component is still created.
    EXPECT_THAT(effects("short"), ElementsAre("1000=10 subs0 trigger0>0", "4000=0 subs0 trigger0>0"));
    // A single type uses the value field and keeps its sub values as they are.
    EXPECT_THAT(effects("one"), ElementsAre("5004=1.5 subs1 trigger0>1"));
    // A type without a translation gives an empty list, just like an unknown id, so callers cannot
    // tell the two apart by it.
    EXPECT_THAT(effects("new"), IsEmpty());
    EXPECT_THAT(effects("unknown"), IsEmpty());
}

TEST(SkillProhibitions, HoldOnlyTheTextsOfTheirList)
{
    // The number 102 stands among texts and is not taken into the list, so "102" stays allowed
    // below.
    Masters::put("skill_prohibition", R"([{ "id": "1", "prohibited_skills": ["101", 102, "103"] }])");
    const auto prohibition = SkillProhibitionMaster::get("1");
    EXPECT_TRUE(prohibition->getIsSkillProhibited("103"));
    // Comparison is by exact text: "0101" does not match "101".
    for (const char* allowed : { "102", "0101", "" })
        EXPECT_FALSE(prohibition->getIsSkillProhibited(allowed)) << allowed;
}

TEST(BikePartsSkills, KeepTheirLimitAndTheGapsInTheirConditions)
{
    Masters::put("bike_parts_skill_condition", R"([{ "id": "9", "type": "rate", "value_compare_type": "over" }])");
    Masters::put("bike_parts_skill", R"([{ "id": "1", "type": "item_magnet", "rest_count": 3, "skill_element_list": [7],
        "bike_parts_skill_condition_master_id_list": ["5", "9"] }])");

    const auto skill = BikePartsSkillMaster::get("1");
    // The count is changed on this object alone. The next lookup still gives 3, so a used-up skill
    // does not affect later ones, and the limit type stays COUNTED even at 0.
    skill->setRestCount(0);
    EXPECT_EQ(skill->getLimitType(), BikePartsSkillMaster::LimitType::COUNTED);
    EXPECT_EQ(BikePartsSkillMaster::get("1")->getRestCount(), 3);
    EXPECT_THAT(featuresOf(skill), ElementsAre(12));

    const auto conditions = skill->getBikePartsSkillConditionMasterList();
    // Condition "5" has no row, and its place is held by a null, so code that walks the list must
    // check each entry. The assertion stops the test before the second entry is used.
    ASSERT_THAT(conditions, ElementsAre(nullptr, testing::NotNull()));
    EXPECT_EQ(conditions[1]->getType(), BikePartsSkillConditionType::RATE);
    EXPECT_EQ(conditions[1]->getValueCompareType(), SkillConditionValueCompareType::OVER);

    // The bike part's skill becomes an ordinary component, and the element 7 from its list arrives
    // there as HEAL.
    const auto slow = SkillMaster::generateSkillComponentByBikePartsSkill(*skill);
    EXPECT_EQ(slow->getCategory(), SkillCategory::DEBUFF);
    EXPECT_THAT(slow->getSkillComponentElement(), ElementsAre(Element::HEAL));
}

}
