/*
 * Checks a player's unit from its stored row to the numbers that battle takes from it. The first
 * two tests go through the user data of a device and the master tables; the others build a unit
 * with unitWith, which writes one ability per effect, and compare sums, products, ratios, races
 * and slots. The weakness test also replaces the function that reports the current enemy's
 * element, and the log test has to start the logger before it computes a ratio.
 */
#include "game/Openers.h"
#include "game/master/elements/BattleElementUtil.h"
#include "game/master/owned/Unit2.h"
#include "game/net/telemetry/battle/BikeLoggerManager.h"
#include "game/userdata/UserData.h"
#include "tests/master/gameplay/Gameplay.h"
#include "tests/support/LogCapture.h"

namespace {

using namespace korvan;
using enum AbilityFunctionType;
using enum Element;

struct Effect {
    const char* type;
    float value = 0;
    // Pasted into the ability function row as it stands, so it must be a complete JSON field, key
    // included.
    const char* targets = R"("target_element_list": [])";
    const char* skillId = "";
};

// A unit of level 25 with one usable ability for each effect.
Unit2 unitWith(std::initializer_list<Effect> effects)
{
    std::vector<std::string> ids;
    for (const Effect& effect : effects) {
        // The size is read before the element is added, so the ids run "0", "1" and so on. The
        // reference is good for this pass only, because the next emplace_back may move the
        // strings.
        const auto& id = ids.emplace_back(std::to_string(ids.size()));
        // Each pass stores one row per table under its own id and relies on put keeping the rows
        // of the earlier passes. A later call of unitWith reuses the ids and so replaces these
        // rows.
        Masters::put("ability", fmt::format(R"([{{ "id": "{0}", "ability_function_master_id_list": ["{0}"] }}])", id));
        Masters::put("ability_function",
            fmt::format(R"([{{ "id": "{0}", "type": "{1}", {2},
            "ability_function_growth_master_id": "{0}" }}])",
                id, effect.type, effect.targets));
        // The table has just level 1, which is the level the abilities are created with below. The
        // :f format writes 2 as 2.000000, so the value is stored as a fraction even when it is
        // whole.
        Masters::put("ability_function_growth",
            fmt::format(R"([{{ "id": "{}", "level_table":
            {{ "1": {{ "value": {:f}, "sub_value_string_list": ["{}", "unused"] }} }} }}])",
                id, effect.value, effect.skillId));
    }
    // Both ends of the HP range are 1000, so the level does not move HP and a difference from 1000
    // comes from the effects.
    Masters::put("unit",
        fmt::format(R"([{{ "id": "1", "max_level": 50, "min_level_hp": 1000, "max_level_hp": 1000,
        "price": 10, "material_experience": 40, "race_master_id": "2", "skill_master_id": "own", "is_big_image": true,
        "leader_skill_master_id": "lead", "ability_master_id_list": {} }}])",
            json::dump(json::Value(ids).get())));
    return Unit2("1", 25, 1, 0, each(ids, [](const auto& id) { return std::make_shared<UnitAbility>(id, 1); }));
}

TEST(OwnedUnit, SavesWhatItReadAndCountsItsSlotsAnew)
{
    support::Device device;
    Masters::put("unit",
        R"([{ "id": "7", "ability_master_id_list": ["own"] }, { "id": "8", "ability_master_id_list": ["form"] }])");
    Masters::put("unit_transformation", R"([{ "id": "7", "after_transformation_unit_master_id": "8" }])");
    // Three abilities are stored: "own" belongs to unit 7, "form" to unit 8, into which it
    // transforms, and "stray" to neither.
    device.put(
        "user_unit", "55", R"({ "a": "55", "g": "7", "b": 12, "c": 3, "d": 40, "e": 5, "h": true, "f": "me", "m": 99,
        "o": "4102444800", "n": 2, "j": [{ "k": "stray", "l": 4 }, { "k": "own", "l": 1 }, { "k": "form",
            "l": 2 }] })");

    const auto unit = Unit2::get("55");
    EXPECT_THAT(each(unit->getAbilities(), &UnitAbility::getAbilityMasterId), ElementsAre("own"));
    // 1 for "own" plus 2 for "form" make 3; the 4 of "stray" is not counted.
    EXPECT_EQ(unit->getAbilityTotalLevel(), 3);

    unit->setLevel(13);
    ASSERT_TRUE(unit->save());
    // The text is compared whole, so the order of the fields matters too. "stray" survives the
    // save although the unit does not list it, "f" is not written, and the stored 99 in "m" gives
    // way to 7, which equals 4 + 1 + 2.
    EXPECT_EQ(json::dump(Unit2::get("55")->toJson()),
        R"({"a":"55","g":"7","b":13,"c":3,"d":40,"e":5,"h":true,"o":"4102444800","m":7,)"
        R"("j":[{"k":"stray","l":4},{"k":"own","l":1},{"k":"form","l":2}],"n":2})");

    // The new form keeps the id, the experience and the total of 3, but shows the ability of unit
    // 8 instead of that of unit 7.
    const auto form = Unit2::createAfterTransformationUnit(unit);
    EXPECT_THAT(each(form->getAbilities(), &UnitAbility::getAbilityMasterId), ElementsAre("form"));
    EXPECT_EQ(form->getID(), "55");
    EXPECT_EQ(form->getAbilityTotalLevel(), 3);
    EXPECT_EQ(form->getCurrentExperience(), 40);
    EXPECT_FALSE(form->getFavorite());
    // No transformation row exists for unit 8, so there is no further form and the result is null.
    EXPECT_FALSE(Unit2::createAfterTransformationUnit(form));
}

TEST(OwnedUnit, OfAKindThatTheTablesLackIsLeftOutOfTheBox)
{
    support::Device device;
    Masters::put("unit", R"([{ "id": "7" }])");
    device.put("user_unit", "1", R"({ "a": "1", "g": "7" })");
    device.put("user_unit", "2", R"({ "a": "2", "g": "new", "j": [{ "k": "x", "l": 1 }] })");

    support::LogCapture log;
    EXPECT_THAT(each(UserData::getInstance()->getUnitBox(), &Unit2::getID), ElementsAre("1"));
    EXPECT_EQ(log.count("\"new\""), 1);
    // Both lookups give null: row 2 exists but its kind is unknown, while row 3 was not stored.
    EXPECT_FALSE(Unit2::get("2"));
    EXPECT_FALSE(Unit2::get("3"));

    // Unlike Unit2::get, this lookup gives an object even for the unknown kind, and its methods
    // can be called without a master row behind it.
    const auto blank = UserData::getInstance()->getUnitById("2");
    EXPECT_FALSE(blank->canLimitBreak(blank));
    EXPECT_EQ(blank->getSkillWait() + blank->getTotalExperience() + blank->getArtifactSlot(), 0);
}

TEST(OwnedUnit, AddsBonusesBeforeTruncatingAndPricesByLevel)
{
    // 1000 + 100.5 + 49.9 is 1150.4, cut to 1150. Cutting each bonus first would lose a point:
    // 1000 + 100 + 49 is 1149.
    const Unit2 unit = unitWith({ { "buff_max_hp", 100.5f }, { "buff_max_hp", 49.9f } });
    EXPECT_EQ(unit.getMaxHp(), 1150);
    // Price and material experience scale with level 25: 10 x 25 is 250 and 40 x 25 is 1000.
    EXPECT_EQ(unit.getPrice(), 250);
    EXPECT_EQ(unit.getMaterialExperience(), 1000);
}

TEST(OwnedUnit, EachFormOfTheAbilitySumFoldsItsOwnTypes)
{
    const struct {
        const char* type;
        float plain;
        float byElement;
        float byRace;
    } cases[] = {
        { "critical_attack", 5, 5, 5 },
        { "element_damage_cut", 6, 6, 6 },
        { "time_regen", 5, 0, 0 },
        { "skill_wait_up_guard", 5, 0, 0 },
        { "enhance_weakness", 5, 6, 5 },
        { "add_artifact_slot", 0, 0, 0 },
        { "unheard_of", 0, 0, 0 },
    };
    for (const auto& [text, plain, byElement, byRace] : cases) {
        // The values 2 and 3 tell the two ways of folding apart: a sum gives 5, a product 6. The
        // 100 of another type between them must not leak into either.
        const Unit2 unit = unitWith({ { text, 2 }, { "buff_heal", 100 }, { text, 3 } });
        const auto type = AbilityUtil::converttoAbilityFunctionType(text);
        EXPECT_EQ(unit.getAbilityValue(type), plain) << text;
        EXPECT_EQ(unit.getAbilityValue(type, FIRE), byElement) << text;
        EXPECT_EQ(unit.getAbilityValue(type, FIRE, {}, "1"), byRace) << text;
        // The unit has no such effect, and the answer is 1, which leaves a product unchanged,
        // rather than 0.
        EXPECT_EQ(unit.getAbilityValue(TRAP_DAMAGE_CUT), 1);
    }
}

TEST(OwnedUnit, CountsOnlyEffectsThatAimAtTheElementAndRace)
{
    using Races = std::vector<std::string>;
    const Unit2 unit = unitWith({ { "block_attack", 1 }, { "block_attack", 10, R"("target_element_list": ["water"])" },
        { "block_attack", 100, R"("target_race_master_id_list": ["3", "4"])" } });
    // With no race given, the effect aimed at races still counts: 1 + 100, without the 10 aimed at
    // water.
    EXPECT_EQ(unit.getAbilityValue(BLOCK_ATTACK, FIRE), 101);
    // The extra element WATER brings in the 10, while race "1" is not among "3" and "4" and shuts
    // out the 100.
    EXPECT_EQ(unit.getAbilityValue(BLOCK_ATTACK, FIRE, { WATER }, "1"), 11);
    EXPECT_EQ(unit.getAbilityValue(BLOCK_ATTACK, FIRE, {}, Races{ "1", "4" }), 101);
    // An empty list of races differs from giving none: even the effect without a target drops out.
    EXPECT_EQ(unit.getAbilityValue(BLOCK_ATTACK, WATER, {}, Races{}), 0);
}

TEST(OwnedUnit, WeaknessAimedAtAnElementCountsOnlyAgainstSuchAnEnemy)
{
    const Unit2 unit =
        unitWith({ { "enhance_weakness", 20, R"("target_element_list": ["fire"])" }, { "enhance_resistance", 50 } });
    EXPECT_EQ(unit.getAbilityValue(ENHANCE_WEAKNESS), 0);

    openers::getCurrentEnemyElement = [] { return FIRE; };
    // The base of 2 is raised by the 20 percent of the weakness effect, 2 x 1.2. The result is
    // rounded in float, hence the tolerant comparison.
    EXPECT_FLOAT_EQ(ElementUtil::getElementRatioWithAbility(unit, FIRE, { WATER }, FIRE), 2.4f);
    EXPECT_EQ(ElementUtil::getElementRatioWithAbility(unit, FIRE, FIRE), 1);

    openers::getCurrentEnemyElement = [] { return WATER; };
    EXPECT_EQ(ElementUtil::getElementRatioWithAbility(unit, FIRE, {}, WATER), 0.75f);
    // The attack is strong here too, but the enemy is WATER and the effect aims at fire, so the
    // plain 2 remains.
    EXPECT_EQ(ElementUtil::getElementRatioWithAbility(unit, FOREST, WATER), 2);
}

TEST(OwnedUnit, TheRatioOfAnAttackGoesToTheBattleLog)
{
    support::Device device;
    const Unit2 unit = unitWith({ { "enhance_weakness", 20 } });
    auto* logger = BikeLoggerManager::getInstance();
    logger->setDebug(true);
    // Debug mode and the start call come before the ratio is computed, since endBDCH returns what
    // was logged in between.
    logger->startBDCH("attack");

    ElementUtil::getElementRatioWithAbility(unit, FIRE, FOREST);
    EXPECT_THAT(logger->endBDCH(),
        testing::HasSubstr(
            R"("2":"getElementRatioWithAbility","3":"getElementRatioWithAbility","4":1,"5":2,"6":"2.4","7":"0")"));
}

TEST(OwnedUnit, AChangedSkillBringsItsOwnNumbersAndKeepsThePicture)
{
    Masters::put("skill_wait_growth", R"([{ "id": "w", "level_table": { "1": { "wait": 8 } } }])");
    Masters::put("skill", R"([{ "id": "own", "max_level": 1 }, { "id": "last", "max_level": 5,
        "skill_component_master_id_list": ["c"], "skill_wait_growth_master_id": "w" }])");
    // Two effects change the skill, and the second one decides: the wait of 8 comes from "last".
    const Unit2 unit =
        unitWith({ { .type = "change_skill", .skillId = "first" }, { .type = "change_skill", .skillId = "last" } });

    EXPECT_EQ(unit.getSkillWait(), 8);
    // The skill stands at level 1, which would be the maximum of "own" but is below the 5 of
    // "last".
    EXPECT_FALSE(unit.isSkillLevelMax());
    EXPECT_EQ(unit.getUnitMaster()->getLeaderSkillMasterId(), "lead");
    EXPECT_TRUE(unit.getUnitMaster()->getIsBigImage());
    // The change stays with this unit; the shared row still names "own".
    EXPECT_EQ(UnitMaster::get("1")->getSkillMasterId(), "own");
}

TEST(OwnedUnit, AbilitiesAddRacesOnceAndSlotsUpToThree)
{
    const char* addsEight = R"("target_race_master_id_list": ["8", "3"])";
    // The same two races are offered twice, and the third effect offers none. Of "8" and "3" just
    // "8" is added, and just once.
    const Unit2 unit = unitWith({ { "extra_race", 0, addsEight }, { "extra_race", 0, addsEight }, { "extra_race" },
        { "add_artifact_slot", 1 }, { "add_artifact_slot", 1.9f } });
    EXPECT_THAT(unit.getRaceMasterIdList(), ElementsAre("2", "8"));
    EXPECT_TRUE(unit.isMaterialUnit());
    // 1 + 1.9 gives 2, so the fraction is dropped and not rounded up.
    EXPECT_EQ(unit.getArtifactSlot(), 2);

    const Unit2 other = unitWith({ { "add_artifact_slot", 2 }, { "add_artifact_slot", 2 } });
    EXPECT_FALSE(other.isMaterialUnit());
    // 2 + 2 would be 4, which the limit cuts to 3.
    EXPECT_EQ(other.getArtifactSlot(), 3);
}

}
