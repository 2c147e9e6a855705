/*
 * Checks the rules of the three selection singletons without opening a scene: which units may
 * serve as material, what they cost and what comes out. The evolving tests put small tables and
 * saved units on a signed-in device; the enhancing test uses the sample tables and units that are
 * never saved. As the singletons outlive a test, each evolving test clears its selection before
 * asking.
 */
#include "game/master/owned/Unit2.h"
#include "game/master/units/UnitMultiEvolveMaster.h"
#include "game/screens/growth/enhancing/EnhanceUnitSelection.h"
#include "game/screens/growth/evolving/EvolveUnitSelection.h"
#include "game/screens/growth/evolving/MultiEvolveUnitSelection.h"
#include "tests/support/Device.h"
#include "tests/support/Masters.h"

#include <gtest/gtest.h>

namespace {

using namespace korvan;
using support::Masters;

// A device with four kinds and two recipes: "young" at its level 10 becomes "grown" for two pieces
// of wood and 300, and "other" costs one wood, one "young" and 700. "young" and "grown" share the
// skill "s", while "other" has "t"; the expected skill levels rest on that.
struct Box : support::Device {
    Box()
    {
        signIn();
        Masters::put("unit", R"([
            { "id": "young", "max_level": 10, "skill_master_id": "s" },
            { "id": "grown", "max_level": 20, "skill_master_id": "s" },
            { "id": "other", "max_level": 20, "skill_master_id": "t" },
            { "id": "wood", "max_level": 1 }])");
        Masters::put("skill", R"([{ "id": "s", "max_level": 5 }, { "id": "t", "max_level": 5 }])");
        Masters::put("unit_evolve", R"([{ "id": "young", "before_unit_master_id": "young",
            "after_unit_master_id": "grown", "material_unit_master_id_list": ["wood", "wood"], "sc1": 300 }])");
        Masters::put("unit_multi_evolve",
            R"([{ "id": "other", "material_unit_master_id_list": ["wood", "young"], "sc1": 700 }])");
    }

    // Saves the unit, which makes it visible to Unit2::get and to the selections. Each one starts
    // with skill level 3, so a level that was kept can be told from one that was reset to 1.
    void own(const std::string& id, const std::string& kind, int level = 1, bool isFavorite = false)
    {
        Unit2 unit(kind, level, 3, 0);
        unit.setID(id);
        unit.setFavorite(isFavorite);
        unit.save();
    }
};

TEST(EvolveSelection, TakesOnlyWhatThePlayerCanSpare)
{
    Box box;
    auto& selection = *EvolveUnitSelection::getInstance();
    // Clears first, so that an answer reflects the box as it is now and not as it was at the
    // question before.
    auto canEvolve = [&](const char* id) {
        selection.clear();
        return selection.canEvolve(Unit2::get(id));
    };
    box.own("1", "young", 10);
    box.own("2", "young", 9);
    box.own("3", "wood");
    // The recipe needs two pieces of wood. One is too few, a favorite doesn't count as the second,
    // and the plain one with id "5" completes the pair.
    EXPECT_FALSE(canEvolve("1"));
    box.own("4", "wood", 1, true);
    EXPECT_FALSE(canEvolve("1"));
    box.own("5", "wood");
    EXPECT_TRUE(canEvolve("1"));
    // The wood would suffice, but this one has level 9 of 10.
    EXPECT_FALSE(canEvolve("2"));

    // Asking whether a unit can evolve doesn't select it, so nothing is spent yet.
    EXPECT_EQ(selection.getSpentSC1(), 0);
    selection.setEvolveUnit(EvolveUnit(Unit2::get("1"), false));
    EXPECT_EQ(selection.getSpentSC1(), 300);
    EXPECT_THAT(selection.getMaterialUnitIds(), testing::UnorderedElementsAre("3", "5"));
    EXPECT_EQ(selection.getAfterUnit()->getUnitMasterId(), "grown");
    EXPECT_EQ(selection.getAfterUnit()->getSkillLevel(), 3);
    // Two of the kind are in the box; the unit that is to evolve isn't counted among them, which
    // leaves "2".
    EXPECT_EQ(selection.getUnitCount("young", *Unit2::get("1")), 1);
}

TEST(MultiEvolveSelection, TheUnitIsNoMaterialOfItsOwn)
{
    Box box;
    box.own("1", "young", 10);
    box.own("3", "wood");
    auto& selection = *MultiEvolveUnitSelection::getInstance();
    selection.clear();
    // The recipe wants a "young", and the only one in the box is the unit itself.
    EXPECT_FALSE(MultiEvolveUnit(Unit2::get("1"), false, "other").isEvolvable);

    // Now there is a second one. The MultiEvolveUnit is built anew after that, since its
    // isEvolvable is to reflect the larger box.
    box.own("2", "young");
    selection.clear();
    selection.setBeforeUnit(Unit2::get("1"));
    selection.setMultiEvolveUnit(std::make_shared<MultiEvolveUnit>(Unit2::get("1"), false, "other"));
    EXPECT_TRUE(selection.getMultiEvolveUnit()->isEvolvable);
    EXPECT_TRUE(selection.hasAllMaterials());
    // The order matters here and is that of the recipe: the wood "3", then the young "2".
    EXPECT_THAT(selection.getMaterialUnitIds(), testing::ElementsAre("3", "2"));
    EXPECT_EQ(selection.getAfterUnit()->getSkillLevel(), 1) << "another skill starts anew";
    EXPECT_EQ(selection.getSpentSC1(), 700);
}

TEST(EnhanceSelection, KeepsTheTemporaryMaterialsApart)
{
    Masters::loadSample();
    auto& selection = *EnhanceUnitSelection::getInstance();
    auto unitOf = [](const char* kind) { return std::make_shared<Unit2>(kind, 30, 1, 0); };
    // Without a base unit there is nothing to pay for, whatever the materials are.
    EXPECT_EQ(selection.getSpentSC1({ unitOf("39") }), 0);

    selection.setBaseUnit(unitOf("1"));
    selection.setMaterialUnits({ unitOf("39"), unitOf("41") });
    // Materials just set count as temporary: the plain sum stays 0 and the temporary one has the
    // price until commit().
    EXPECT_EQ(selection.getSpentSC1(), 0);
    EXPECT_EQ(selection.getSpentSC1Temporary(), 6000);
    // Both materials have level 30, which gives 90000 + 15000 = 105000.
    EXPECT_EQ(selection.getObtainExperienceTemporary(), 30 * 3000 + 30 * 500);
    EXPECT_GT(selection.getObtainSkillExperienceTemporary(), 0) << "the notebook feeds any skill";
    selection.commit();
    // What was committed must survive the clearing of the temporary list, hence the two materials
    // below.
    selection.clearMaterialsTemporary();
    EXPECT_EQ(selection.getMaterialUnits().size(), 2u);
    EXPECT_TRUE(selection.isUsingRareUnitAsMaterial());
    EXPECT_FALSE(selection.isUsingLimitBrokenUnitAsMaterial());

    EXPECT_TRUE(selection.checkCanEnhanceExp(unitOf("39")));
    selection.setIsBaseUnitExpMax(true);
    EXPECT_FALSE(selection.checkCanEnhanceExp(unitOf("39")));
    selection.setAfterUnit(unitOf("1"));
    // Clearing drops the base unit but keeps the unit after enhancing, so a result can still be
    // shown.
    selection.clear();
    EXPECT_FALSE(selection.getBaseUnit());
    EXPECT_TRUE(selection.getAfterUnit());
}

}
