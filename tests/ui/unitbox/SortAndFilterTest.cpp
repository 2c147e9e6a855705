/*
 * Checks the orders and filters of unit and artifact lists against small tables. The Units fixture
 * puts the master tables and the player's box in place; sorted() and filtered() then work on
 * copies of that box and join the ids that come out, so that a case is a type and a string such as
 * "57968". The artifact test builds a box of its own and borrows idsOf() from the fixture.
 */
#include "game/master/owned/Unit2.h"
#include "game/ui/unitbox/UnitFilter.h"
#include "game/ui/unitbox/UnitSort.h"
#include "game/userdata/UserData.h"
#include "game/userdata/units/Artifact.h"
#include "tests/support/Device.h"
#include "tests/support/Masters.h"

using namespace korvan;

namespace {

// Five units of three kinds: 5, 6 and 9 differ only in what breaks ties, 7 has no skill, 8 has two elements.
struct Units : testing::Test {
    Units()
    {
        support::Masters::put(
            "race", R"([{ "id": "2", "order": 20 }, { "id": "3", "order": 10 }, { "id": "8", "order": 30 }])");
        support::Masters::put("skill", R"([{ "id": "7" }, { "id": "30" }])");
        support::Masters::put("unit", R"([
            { "id": "1", "element": "Fire", "race_master_id": "2", "rarity": 3, "cost": 10, "skill_master_id": "30",
              "max_level": 9, "min_level_hp": 400, "max_level_hp": 400, "min_level_attack": 50, "max_level_attack": 50 },
            { "id": "2", "element": "Water", "race_master_id": "3", "rarity": 5, "cost": 4,
              "max_level": 9, "min_level_hp": 300, "max_level_hp": 300, "min_level_attack": 50, "max_level_attack": 50,
              "min_level_heal": 9, "max_level_heal": 9 },
            { "id": "3", "element": "Fire", "sub_elements": [5], "race_master_id": "2", "rarity": 5, "cost": 10,
              "skill_master_id": "7", "multi_skill_master_id": "7", "max_level": 9, "min_level_hp": 100,
              "max_level_hp": 100, "min_level_attack": 80, "max_level_attack": 80, "min_level_heal": 20,
              "max_level_heal": 20 }])");
        support::Masters::put("unit_profile",
            R"([{ "id": "1" }, { "id": "2", "description": "Rows at night." }, { "id": "3", "profile": "Hums." }])");
        device.update("unit_book",
            R"([{ "unit_master_id": "2", "status": "gained" }, { "unit_master_id": "3", "status": "not_gained" }])");
        device.update("unit_box", R"([
            { "a": "5", "g": "1", "b": 9, "c": 2 }, { "a": "6", "g": "1", "b": 4, "c": 2, "h": true },
            { "a": "7", "g": "2", "b": 4, "c": 9 }, { "a": "8", "g": "3", "b": 1, "c": 3 },
            { "a": "9", "g": "1", "b": 4, "c": 2 }])");
        box = UserData::getInstance()->getUnitBox();
        // Lets the results of filtered() read upwards. The ids are single digits, for which text
        // order is number order.
        std::ranges::sort(box, {}, &Unit2::getID);
    }

    static std::string idsOf(const auto& items)
    {
        std::string ids;
        for (const auto& item : items)
            ids += item->getID();
        return ids;
    }

    // sort() works in place, so each case gets a fresh copy and cannot inherit the order of the
    // one before.
    template <class Type>
    std::string sorted(Type type, bool inReverse = false) const
    {
        auto units = box;
        UnitSort::sort(units, type, inReverse);
        return idsOf(units);
    }

    template <class Type>
    std::string filtered(const std::vector<Type>& types) const
    {
        auto units = box;
        UnitFilter::filter(units, types);
        return idsOf(units);
    }

    support::Device device;
    Unit2::Units box;
};

}

TEST_F(Units, AreSortedByEveryKeyWithTiesByRaceKindLevelAndId)
{
    using enum UnitBoxSortType;
    // Ties go by race order upwards, kind upwards, level downwards and id downwards. Alone these
    // give "75968", which an unknown type falls back to: 7 has race order 10 and the others 20, 5
    // has level 9 before 9 and 6 with 4, and 8 is of the last kind. SKILL_LEVEL puts 7 last in
    // spite of its 9, as it has no skill. The first entry names std::pair because the list takes
    // its type from it.
    for (auto [type, ids] : { std::pair(LEVEL, "57968"), { ATTACK, "87596" }, { HEAL, "87596" }, { ACQUIRE, "56789" },
             { ELEMENT, "59687" }, { SKILL_LEVEL, "85967" }, { HP, "59678" }, { RARITY, "78596" },
             { FAVORITE, "67598" }, { COST, "59687" }, { RACE, "75968" }, { SKILL, "85967" },
             { UnitBoxSortType(12), "75968" }, { UnitBoxSortType(-1), "75968" } }) {
        EXPECT_EQ(sorted(type), ids) << int(type);
        // Reversing turns the ties round as well.
        std::string mirrored = ids;
        std::ranges::reverse(mirrored);
        EXPECT_EQ(sorted(type, true), mirrored) << int(type);
    }
}

TEST_F(Units, InTheProfileBookAlsoSortByNumberAndByWhatIsKnown)
{
    using enum UnitProfileBoxSortType;
    // The highest kind comes first: 8 is of kind 3, 7 of kind 2, and the rest of kind 1.
    EXPECT_EQ(sorted(ID), "87596");
    // Not gained still ranks above having no entry in the book, so 8 comes before 5, 9 and 6.
    EXPECT_EQ(sorted(GAINED), "78596");
    EXPECT_EQ(sorted(SKILL_LEVEL), sorted(UnitBoxSortType::SKILL_LEVEL));
    EXPECT_EQ(sorted(HP), sorted(UnitBoxSortType::HP));
    EXPECT_EQ(sorted(UnitProfileBoxSortType(12)), "75968");
}

TEST_F(Units, PassOneFilterOfEachGroupAndEveryOther)
{
    using enum UnitBoxFilterType;
    // Filters of one group add up, and groups narrow each other: race 2 passes 5, 6, 8 and 9,
    // rarity 5 passes 7 and 8, so both together leave 8. Unknown values are passed over, and a
    // filter given twice counts once.
    const std::pair<std::vector<UnitBoxFilterType>, const char*> CASES[] = { { {}, "56789" }, { { FAVORITE }, "6" },
        { { MULTI_SKILL }, "8" }, { { VOICE }, "" }, { { ELEMENT_FIRE }, "5689" }, { { ELEMENT_DARK }, "8" },
        { { ELEMENT_WATER, ELEMENT_DARK }, "78" }, { { RARE5 }, "78" }, { { RARE5, RARE3, RARE7 }, "56789" },
        { { RACE_ID3 }, "7" }, { { RACE_ID2, RARE5 }, "8" }, { { ELEMENT_FIRE, RARE3, FAVORITE, FAVORITE }, "6" },
        { { RACE_ID10 }, "" }, { { UnitBoxFilterType(24), UnitBoxFilterType(-1) }, "56789" } };
    for (const auto& [types, ids] : CASES)
        EXPECT_EQ(filtered(types), ids) << testing::PrintToString(types);

    // The vector is spelled out, since a bare list in braces would not tell the template its enum.
    EXPECT_EQ(filtered(std::vector{ MaterialBoxFilterType::ELEMENT_WATER }), "7");
    EXPECT_EQ(filtered(std::vector{ MaterialBoxFilterType::RACE_ID8 }), "");
}

TEST_F(Units, InTheProfileBookPassWithoutAPage)
{
    using enum UnitProfileBoxFilterType;
    // Either text is enough for PROFILE: kind 2 has a description and kind 3 a profile, while the
    // row of kind 1 has neither.
    const std::pair<std::vector<UnitProfileBoxFilterType>, const char*> CASES[] = { { { PROFILE }, "78" },
        { { GAINED }, "7" }, { { MULTI_SKILL }, "8" }, { { STORY }, "" }, { { RARE7 }, "" }, { { RACE_ID2 }, "5689" } };
    for (const auto& [types, ids] : CASES)
        EXPECT_EQ(filtered(types), ids) << testing::PrintToString(types);

    support::Masters::put("unit", R"([{ "id": "4", "element": "Water" }])");
    // Kind 4 has no row in unit_profile, so it passes even filters that none of the units above
    // met.
    box = { std::make_shared<Unit2>("4", 1, 1, 0) };
    box.front()->setID("4");
    EXPECT_EQ(filtered(std::vector{ PROFILE, STORY, RARE7 }), "4");
}

TEST(Artifacts, AreSortedByWhatTheyHaveAndOneWithoutARowCountsAsNothing)
{
    support::Device device;
    support::Masters::put("race", R"([{ "id": "2", "order": 20 }, { "id": "3", "order": 10 }])");
    support::Masters::put("artifact", R"([
        { "id": "1", "element": "Water", "rarity": 3, "hp": 10, "attack": 9, "heal": 1, "skill_master_id": "5",
          "race_master_ids": ["2"] },
        { "id": "2", "element": "Fire", "rarity": 5, "hp": 5, "attack": 7, "heal": 2, "skill_master_id": "4",
          "race_master_ids": ["3", "2"] }])");
    std::vector<std::shared_ptr<Artifact>> box;
    for (auto [id, kind] : { std::pair("11", "1"), { "12", "2" }, { "13", "gone" }, { "14", "1" } }) {
        box.push_back(Artifact::create(std::string(kind)));
        box.back()->setID(id);
    }
    box.front()->setFavorite(true);

    using enum UnitBoxSortType;
    // 13 has no row, so it comes last where the larger value leads, as in attack with 9, 9, 7 and
    // nothing, but first by element and race. LEVEL tells none of them apart and shows the tie
    // order. 12 goes by its race 3, of order 10, and so precedes 14 and 11 with 20.
    for (auto [type, ids] : { std::pair(LEVEL, "13121411"), { ATTACK, "14111213" }, { HP, "14111213" },
             { ACQUIRE, "11121314" }, { ELEMENT, "13121411" }, { RARITY, "12141113" }, { FAVORITE, "11131214" },
             { SKILL, "12141113" }, { RACE, "13121411" } }) {
        auto artifacts = box;
        UnitSort::sort(artifacts, type, false);
        EXPECT_EQ(Units::idsOf(artifacts), ids) << int(type);
    }
}
