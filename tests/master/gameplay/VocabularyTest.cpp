/*
 * Pins down the words and numbers shared by master data and game rules: elements, skill types,
 * conditions and targets. The tests call static converters and compare enum values as plain
 * numbers, so a value that shifts when an enum is edited shows up here. Most of the conversions
 * covered do not fail on an unknown word or number but return a fallback, and that fallback
 * differs between vocabularies. The remaining checks cover the rules built on top, such as which
 * element beats which and which skills may run together.
 */
#include "game/master/abilities/AbilityUtil.h"
#include "game/master/bikes/BikePartsSkillConditionMaster.h"
#include "game/master/skills/conditions/LeaderSkillConditionMaster.h"
#include "game/master/skills/vocabulary/SkillUtil.h"
#include "tests/master/gameplay/Gameplay.h"

namespace {

using namespace korvan;
using enum Element;

TEST(Elements, BeatOneAnotherInARingOfThreeAndAPair)
{
    // Rows attack and columns defend, in the order FIRE, WATER, FOREST, LIGHT, DARK. FIRE does
    // double to FOREST, FOREST to WATER and WATER to FIRE, with half in the other direction. LIGHT
    // and DARK do double to each other.
    const float ratios[5][5] = {
        { 1, 0.5f, 2, 1, 1 },
        { 2, 1, 0.5f, 1, 1 },
        { 0.5f, 2, 1, 1, 1 },
        { 1, 1, 1, 1, 2 },
        { 1, 1, 1, 2, 1 },
    };
    // Running to 8 takes in the three elements beyond the table, which neither gain nor lose
    // against anything.
    for (int attacker = 0; attacker < 8; ++attacker) {
        for (int defender = 0; defender < 8; ++defender) {
            const float expected = attacker < 5 && defender < 5 ? ratios[attacker][defender] : 1;
            EXPECT_EQ(ElementUtil::getElementRatio(Element(attacker), Element(defender)), expected)
                << attacker << defender;
        }
    }
}

TEST(Elements, ASubElementAttacksOnlyWhenItDoesStrictlyBetter)
{
    EXPECT_EQ(ElementUtil::getEnemyWeakElement(FIRE, { FOREST, WATER }, FIRE), WATER);
    // FIRE does only 0.5 to WATER, so LIGHT with 1 replaces it. DARK also does 1, but a tie
    // changes nothing and the earlier sub element stays.
    EXPECT_EQ(ElementUtil::getEnemyWeakElement(FIRE, { LIGHT, DARK }, WATER), LIGHT);
    EXPECT_EQ(ElementUtil::getEnemyWeakElement(LIGHT, { DARK }, FIRE), LIGHT);
    EXPECT_EQ(ElementUtil::getEnemyWeakElement(FIRE, { WATER }, FOREST), FIRE);
}

TEST(Elements, AreStoredWithRainbowBeforeHealAndFallBackToFire)
{
    // Subtracting one from a stored number works for WATER and DARK but not throughout: stored 6
    // is RAINBOW and 7 is HEAL, while Element(5) is heal. Numbers that stand for no element, such
    // as 0 and 9999, become FIRE.
    EXPECT_THAT(ElementUtil::getElementsFromFbsElements({ 2, 5, 6, 7, 8, 0, 9, 9999 }),
        ElementsAre(WATER, DARK, RAINBOW, HEAL, DAMAGE, FIRE, FIRE, FIRE));
    // Words are matched with their case, so "Water" is not recognised and falls back to FIRE.
    EXPECT_THAT(ElementUtil::getElementsFromStrings({ "heal", "Water", "" }), ElementsAre(HEAL, FIRE, FIRE));
    EXPECT_EQ(ElementUtil::getStringFromElement(Element(5)), "heal");
    EXPECT_EQ(ElementUtil::getStringFromElement(Element(-1)), "fire");
    EXPECT_EQ(ElementUtil::getElementFromRentalUnitType(RentalUnitType::FREE), RAINBOW);
    EXPECT_EQ(ElementUtil::getElementFromRentalUnitType(RentalUnitType(-1)), FIRE);
}

TEST(SkillWords, GiveNumberAndFamilyAndMostAreSavedUnderTheirText)
{
    const struct {
        const char* text;
        int number;
        // Mostly follows the thousands of the number, but not by a formula: 5007 is in 4 while
        // 7000 is in 7, and the mixed attacks 1100 and 1302 are in 9.
        int category;
        // When false, convertToString gives an empty string, so the type cannot be restored from
        // its text.
        bool isSaved;
    } cases[] = {
        { "attack_fix2", 1004, 0, true },
        { "attack_normal_and_heal_fix", 1100, 9, false },
        { "attack_fix_and_buff_attack", 1302, 9, false },
        { "heal_normal", 2000, 1, true },
        { "buff_tripleattack", 3019, 2, true },
        { "self_heal_down", 3106, 2, false },
        { "blind", 4004, 3, true },
        { "item_chain_down_ratio", 5007, 4, false },
        { "item_invincible2", 5008, 4, true },
        { "sphere_change", 6000, 5, true },
        { "risk_damage_fix", 7000, 7, true },
        { "counteract_heal_down", 8007, 8, false },
        { "counteract_skill_lock", 8008, 8, true },
        { "generate_af", 9100, 9, true },
        { "nothing", 9998, 9, false },
        { "Attack_normal", 9999, 9, false },
    };
    // The last row differs from a normal word only by its capital letter, and that is enough to
    // make it unknown, 9999.
    for (const auto& [text, number, category, isSaved] : cases) {
        const auto type = SkillUtil::convertToComponentType(text);
        EXPECT_EQ(int(type), number) << text;
        EXPECT_EQ(int(SkillUtil::getCategory(type)), category) << text;
        EXPECT_EQ(SkillUtil::convertToString(type), isSaved ? text : "");
    }
}

TEST(SkillWords, EachVocabularyHasItsOwnFallback)
{
    // Fallback numbers are not interchangeable: an unknown word is 9999 for enemy skills but 99999
    // for leader skills, so a check must use the value of its own enum.
    EXPECT_EQ(int(SkillUtil::convertToEnemySkillType("x")), 9999);
    EXPECT_EQ(int(SkillUtil::convertToLeaderSkillType("x")), 99999);
    EXPECT_EQ(int(SkillUtil::convertToEffectType("")), 21);
    EXPECT_EQ(int(SkillUtil::convertToTargetType("other")), 5);
    EXPECT_EQ(int(SkillUtil::convertToTargetType("")), 6);
    EXPECT_EQ(int(SkillUtil::convertToPeriodType("")), 4);
    EXPECT_EQ(int(AbilityUtil::converttoAbilityFunctionType("BUFF_MAX_HP")), 23001);
}

TEST(SkillWords, ConditionsOfBikePartsAreNumberedApart)
{
    using Leader = LeaderSkillConditionMaster;
    using Bike = BikePartsSkillConditionMaster;
    // The same word may have different numbers: "combo" is 15 for leaders and 13 for bike parts.
    // 9999 means that this vocabulary lacks the word, as with "rate" for leaders and "max_hp" for
    // bike parts.
    for (auto [text, ofLeader, ofBike] : { std::tuple{ "current_hp", 0, 1 }, { "chain", 2, 2 }, { "combo", 15, 13 },
             { "rate", 9999, 14 }, { "max_hp", 1, 9999 } }) {
        EXPECT_EQ(int(Leader::convertToSkillConditionType(text)), ofLeader) << text;
        EXPECT_EQ(int(Bike::convertToSkillConditionType(text)), ofBike) << text;
    }
    EXPECT_EQ(int(Leader::convertToSkillConditionTargetType("other")), 1);
    EXPECT_EQ(int(Bike::convertToSkillConditionTargetType("other")), 2);
}

TEST(SkillFamilies, SayWhichEffectsGoTogether)
{
    using Type = SkillComponentType;
    // The order of the arguments matters: 5003 followed by 5008 is allowed, the reverse is not.
    for (auto [first, second, can] : { std::tuple{ 5001, 5002, false }, { 5003, 5008, true }, { 5008, 5003, false },
             { 5008, 5008, false }, { 5001, 5003, true } })
        EXPECT_EQ(SkillUtil::canExecuteItemSkills(Type(first), Type(second)), can) << first << " " << second;

    EXPECT_TRUE(SkillUtil::isSameComboBuff(Type(3007), Type(3009)));
    EXPECT_FALSE(SkillUtil::isSameComboBuff(Type(3009), Type(3010)));
    // Compares across two enums with separate numbering, so equal families have unequal numbers:
    // 3106 goes with 4005.
    EXPECT_TRUE(SkillUtil::isSameBuffType(Type(3106), EnemySkillType(4005)));
    EXPECT_FALSE(SkillUtil::isSameBuffType(Type(3107), EnemySkillType(9999)));
    // The type of the argument selects the overload, so the cast matters as much as the number.
    EXPECT_EQ(int(SkillUtil::convertSkillTypeToFieldBuffType(EnemySkillType(9004))), 5);
    EXPECT_EQ(int(SkillUtil::convertSkillTypeToFieldBuffType(Type(9005))), 0);
}

}
