/*
 * Checks how an owned unit grows: its levels and limit-break ranks, its abilities, the materials
 * it can be given, and the status of its profile. The tests write small master tables as JSON
 * through Masters::put, then build Unit2 objects and ask them questions that are answered from
 * those tables. The tables are shared state, so they are filled before the unit is questioned; a
 * later put for the same id replaces that row, while rows of other ids stay. Tests that save units
 * or book entries create their device object first.
 */
#include "game/master/owned/MaterialStock.h"
#include "game/master/owned/MaterialUnit.h"
#include "game/master/owned/Unit2.h"
#include "game/master/owned/UnitBook.h"
#include "game/userdata/UserData.h"
#include "game/userdata/decks/DeckBox.h"
#include "tests/master/gameplay/Gameplay.h"

namespace {

using namespace korvan;

// The third constructor argument is the skill level, fixed at 1 here, so a test that needs another
// one builds Unit2 itself. No ID is set; owned() adds one for tests that must tell units of the
// same kind apart.
std::shared_ptr<Unit2> unitOf(const std::string& kind, int level = 1, int rank = 0)
{
    return std::make_shared<Unit2>(kind, level, 1, rank);
}

std::shared_ptr<Unit2> owned(const std::string& id, const std::string& kind, int level = 1)
{
    auto unit = unitOf(kind, level);
    unit->setID(id);
    return unit;
}

std::shared_ptr<MaterialUnit> stackOf(const std::string& kind, int count)
{
    // The handle that owns the JSON is a temporary and ends with this statement, so its raw
    // pointer is lent to create for the call only.
    return MaterialUnit::create(json::object({ { "unit_master_id", kind }, { "quantity", count } }).get());
}

// Kinds of unit with max level 50 and three limit-break ranks.
void putKinds(std::initializer_list<const char*> ids)
{
    for (const char* id : ids) {
        // Doubled braces are fmt's way to write a literal brace. One row per call is enough,
        // because put keeps the rows of other ids.
        Masters::put("unit", fmt::format(R"([{{ "id": "{}", "max_level": 50 }}])", id));
        // The empty steps carry no stats but still raise the level cap: 50 at rank 0, then 60, 65
        // and 70 for ranks 1 to 3.
        Masters::put("limitbreak_unit_stat", fmt::format(R"([{{ "id": "{}", "steps": [{{}}, {{}}, {{}}] }}])", id));
    }
}

void putEvolutions(std::initializer_list<std::pair<const char*, const char*>> steps)
{
    for (auto [from, to] : steps)
        Masters::put("unit_evolve", fmt::format(R"([{{ "id": "{}", "after_unit_master_id": "{}" }}])", from, to));
}

TEST(UnitLevels, AMaxLevelIsReachedOnceForEachRank)
{
    putKinds({ "1" });
    // The cap that counts is that of the rank after the change. Going from 60 at rank 1 to 60 at
    // rank 2 reaches nothing, since the cap has moved to 65, while 65 at rank 2 counts although
    // the unit had already been at the cap of rank 1.
    for (auto [levelBefore, rankBefore, level, rank, reaches] :
        { std::tuple{ 49, 0, 50, 0, true }, { 50, 0, 50, 0, false }, { 60, 1, 60, 2, false }, { 60, 1, 65, 2, true } })
        EXPECT_EQ(unitOf("1", level, rank)->reachesLevelMaxFrom(unitOf("1", levelBefore, rankBefore)), reaches)
            << level;

    // isLevelMax is satisfied by the base cap of 50 even though rank 1 allows 60. The stricter
    // check below wants the cap of the last rank: 65 at rank 2 fails, 70 at rank 3 passes.
    EXPECT_TRUE(unitOf("1", 50, 1)->isLevelMax());
    EXPECT_FALSE(unitOf("1", 65, 2)->isLevelAndSkillLevelMax());
    EXPECT_TRUE(unitOf("1", 70, 3)->isLevelAndSkillLevelMax());
}

TEST(UnitLevels, TotalExperienceSumsThePassedLevels)
{
    const char* curve =
        R"([{ "id": "g", "level_table": { "1": { "next_experience": 100 }, "2": { "next_experience": 200 },
        "3": { "next_experience": 400 } } }])";
    Masters::put("unit_growth", curve);
    Masters::put("skill_growth", curve);
    Masters::put("skill", R"([{ "id": "s", "skill_growth_master_id": "g" }])");
    Masters::put("unit", R"([{ "id": "1", "growth_master_id": "g", "skill_master_id": "s" }])");

    Unit2 unit("1", 3, 2, 0);
    unit.setCurrentExperience(7);
    unit.setCurrentSkillExperience(8);
    // Levels 1 and 2 are passed, so 100 + 200 + 7 makes 307. The next experience is the whole
    // entry of level 3, 400, without the 7 taken off. The skill is at level 2 and has passed only
    // level 1: 100 + 8 = 108.
    EXPECT_EQ(unit.getTotalExperience(), 307);
    EXPECT_EQ(unit.getNextExperience(), 400);
    EXPECT_EQ(unit.getTotalSkillExperience(), 108);
    EXPECT_EQ(unit.getNextSkillExperience(), 200);
}

TEST(UnitLevels, MaxStatusFillsTheAbilitiesOfBothForms)
{
    putKinds({ "1" });
    Masters::put("ability", R"([{ "id": "a", "max_level": 3 }, { "id": "b", "max_level": 2 }])");
    Masters::put("skill", R"([{ "id": "s", "max_level": 9 }])");
    // Replaces the row from putKinds, hence the repeated max_level. The limit-break steps live in
    // another table and stay.
    Masters::put("unit", R"([{ "id": "1", "max_level": 50, "skill_master_id": "s", "ability_master_id_list": ["a"] },
        { "id": "2", "ability_master_id_list": ["b"] }])");
    // This link is what brings ability b, which belongs to unit 2, into the abilities of unit 1.
    Masters::put("unit_transformation", R"([{ "id": "1", "after_transformation_unit_master_id": "2" }])");

    const auto unit = unitOf("1");
    unit->setMaxStatus();
    EXPECT_THAT(each(unit->getTrueAbilities(), &UnitAbility::getLevel), ElementsAre(3, 2));
    EXPECT_EQ(std::tuple(unit->getLevel(), unit->getSkillLevel(), unit->getLimitBreakRank()), std::tuple(70, 9, 3));
    EXPECT_TRUE(unit->isTotalAbilityLevelMax());
    // The list hands out the unit's own ability objects, so lowering b here changes the unit: 1 of
    // 2 is no longer the maximum.
    unit->getTrueAbilities().back()->setLevel(1);
    EXPECT_FALSE(unit->isTotalAbilityLevelMax());

    unit->setMaxStatusWithoutAbilityAndLimitbreak();
    EXPECT_EQ(
        std::tuple(unit->getLevel(), unit->getAbilityTotalLevel(), unit->getLimitBreakRank()), std::tuple(50, 0, 0));
    EXPECT_FALSE(unit->isTotalAbilityLevelMax());
}

TEST(UnitLevels, AnAbilityThatTheTablesLackDoesNotHoldBackTheMaximum)
{
    Masters::put("ability", R"([{ "id": "known", "max_level": 1 }])");
    Masters::put("unit", R"([{ "id": "1", "ability_master_id_list": ["known", "newer"] }])");
    const auto filledIn = std::make_shared<UnitAbility>(); // has no master of its own
    filledIn->setAbilityMasterId("known");
    const Unit2 unit("1", 1, 1, 0, { filledIn, std::make_shared<UnitAbility>("newer", 3) });
    EXPECT_TRUE(unit.isTotalAbilityLevelMax());

    // The level of an unknown ability must not make up for a known one. Simply adding levels would
    // give 0 + 3, more than the 1 that "known" can reach, and the answer would wrongly stay true.
    filledIn->setLevel(0);
    EXPECT_FALSE(unit.isTotalAbilityLevelMax());
}

TEST(LimitBreak, TakesEarlierFormsAndLinkedUnitsOnly)
{
    // feather is not in this list and so has no limit-break steps, which is why it cannot even
    // take another feather.
    putKinds({ "egg", "chick", "hen", "phoenix", "ring1", "ring2", "cousin", "twin" });
    // The two rings evolve into each other, so a walk back through earlier forms has to notice a
    // form it has already met, or it could circle without end.
    putEvolutions({ { "egg", "chick" }, { "chick", "hen" }, { "ring1", "ring2" }, { "ring2", "ring1" } });
    Masters::put("unit_multi_evolve_compound",
        R"([{ "id": "hen", "unit_multi_evolve_master_ids": ["phoenix"] }, { "id": "cousin", "like": "hen" }])");
    Masters::put("unit",
        R"([{ "id": "feather", "relation_unit_master_id": "chick" }, { "id": "twin",
            "relation_unit_master_id": "hen" }])");

    // The material may be the same kind, an earlier form, or a unit linked to one of these.
    // feather is linked to chick, so hen accepts it but egg, which comes before chick, does not.
    // phoenix reaches egg back through hen's multi evolution, and cousin does so by sharing that
    // row. twin is linked to hen and inherits what hen accepts.
    for (auto [unit, material, can] : { std::tuple{ "hen", "hen", true }, { "hen", "egg", true },
             { "egg", "hen", false }, { "phoenix", "egg", true }, { "cousin", "egg", true }, { "hen", "feather", true },
             { "egg", "feather", false }, { "twin", "egg", true }, { "twin", "feather", true },
             { "hen", "ring1", false }, { "ring1", "ring2", true }, { "feather", "feather", false } })
        EXPECT_EQ(unitOf(unit)->canLimitBreak(unitOf(material)), can) << unit << " with " << material;
    // All three steps are used up at rank 3, so even the same kind is refused.
    EXPECT_FALSE(unitOf("hen", 1, 3)->canLimitBreak(unitOf("hen")));
}

TEST(Materials, AreTakenFromFreeUnitsThenFromStacks)
{
    support::Device device;
    putKinds({ "1", "301", "302" });
    Masters::put("unit_evolve",
        R"([{ "id": "1", "material_unit_master_id_list": ["301", "1", "301", "302", "1", "1", "301"] }])");
    auto favourite = owned("favourite", "302");
    favourite->setFavorite(true);
    for (const auto& unit :
        { owned("raised", "1"), owned("copy", "1"), owned("free", "301"), owned("in deck", "302"), favourite })
        unit->save();
    stackOf("301", 1)->save("301");
    stackOf("1", 2)->save("1");
    device.signIn();
    // The unit sits in deck15 rather than the first deck, so the search has to cover the later
    // decks too.
    device.update("deck_box", R"({ "deck1": { "leader": "raised", "unit1": "" }, "deck15": { "unit4": "in deck" } })");
    EXPECT_TRUE(DeckBox::get()->contains(Unit2::get("in deck")));
    EXPECT_FALSE(DeckBox::get()->contains(unitOf("302"))) << "an empty slot holds nobody";

    // The result keeps one place per listed material, with null where nothing was found, so
    // callers must check each entry. A unit drawn from a stack shows no ID before the colon.
    const auto chosen = each(Unit2::get("raised")->getEvolveMaterialsFromUserData(),
        [](const auto& unit) { return unit ? unit->getID() + ":" + unit->getUnitMasterId() : "none"; });
    // The first 301 and the first 1 go to owned units, the next ones to stacks. Both 302 units are
    // barred, one by its deck and one as a favourite, and "raised" is not its own material. A
    // stack fills one place at most: the stack of two 1s serves the fifth place, and the sixth
    // stays empty.
    EXPECT_THAT(chosen, ElementsAre("free:301", "copy:1", ":301", "none", ":1", "none", "none"));
    // Choosing materials only proposes them; the stack keeps its count.
    EXPECT_EQ(MaterialUnit::get("301")->getCount(), 1);
}

TEST(Wakeup, NeedsAllMaterialsOfOneNextStepInEitherForm)
{
    putKinds({ "301", "302" });
    Masters::put("ability_wakeup",
        R"([{ "id": "a", "level_table": { "1": { "material_unit_master_id_list": ["301", "301"] }, "2": {} } },
        { "id": "b", "level_table": { "1": { "material_unit_master_id_list": ["302"] } } }])");
    Masters::put("ability", R"([{ "id": "a", "max_level": 4, "ability_wakeup_master_id": "a" },
        { "id": "b", "max_level": 1, "ability_wakeup_master_id": "b" }])");
    Masters::put(
        "unit", R"([{ "id": "1", "ability_master_id_list": ["a"] }, { "id": "2", "ability_master_id_list": ["b"] }])");
    // Each form transforms into the other.
    Masters::put("unit_transformation", R"([{ "id": "1", "after_transformation_unit_master_id": "2" },
        { "id": "2", "after_transformation_unit_master_id": "1" }])");

    // The stock always holds one owned 301, so step 1 of ability a, which wants two, depends on
    // the stack passed in.
    const auto can = [](Unit2::Abilities slots, MaterialStock::Stacks stacks) {
        Unit2 unit("1", 1, 1, 0, std::move(slots));
        unit.calcCanWakeupAbility(MaterialStock({ owned("9", "301") }, {}, stacks));
        return unit.canWakeupAbility();
    };
    const auto slot = [](const char* id, int level) { return std::make_shared<UnitAbility>(id, level); };
    EXPECT_FALSE(can({}, {}));
    EXPECT_TRUE(can({}, { stackOf("301", 1) }));
    EXPECT_FALSE(can({ slot("a", 1) }, { stackOf("301", 1) })) << "a step without materials";
    EXPECT_FALSE(can({ slot("a", 2) }, { stackOf("301", 1) })) << "a step without a row";
    // With no slots given, both abilities start before their first step. One 301 is too few for a,
    // but a single 302 is enough for b of the other form.
    EXPECT_TRUE(can({}, { stackOf("302", 1) }));
    // b is already at its max level of 1, so the 302 has no step left to pay for.
    EXPECT_FALSE(can({ slot("b", 1) }, { stackOf("302", 1) }));
}

TEST(MultiEvolution, NeedsTheMaxLevelAndTheMaterialsOfTheFirstChoice)
{
    putKinds({ "1", "2", "free", "dear" });
    Masters::put(
        "unit_multi_evolve", R"([{ "id": "free" }, { "id": "dear", "material_unit_master_id_list": ["301"] }])");
    Masters::put("unit_multi_evolve_compound", R"([{ "id": "1", "unit_multi_evolve_master_ids": ["free", "dear"] },
        { "id": "2", "unit_multi_evolve_master_ids": ["dear", "free"] }])");

    // The stock is empty, so only "free" can be paid for. Kind 2 can afford its second choice but
    // is refused, because only the first is looked at. Kind "free" has no list of choices at all.
    for (auto [kind, level, can] :
        { std::tuple{ "1", 50, true }, { "1", 49, false }, { "2", 50, false }, { "free", 50, false } }) {
        const auto unit = unitOf(kind, level);
        unit->calcCanMultiEvolve(MaterialStock({}, {}, {}));
        EXPECT_EQ(unit->canMultiEvolve(), can) << kind << " at " << level;
    }
}

TEST(ProfileStatus, FollowsTheBookAlongEvolutionsThatHaveProfiles)
{
    ScheduledDevice device;
    putKinds({ "young", "gained", "seen", "hidden", "ring", "flip of seen", "flip of gained" });
    putEvolutions({ { "young", "gained" }, { "seen", "hidden" }, { "hidden", "gained" }, { "ring", "ring" } });
    Masters::put("unit_profile", R"([{ "id": "young" }, { "id": "gained" }, { "id": "seen" }, { "id": "ring" },
        { "id": "hidden", "schedule_id": "future" }, { "id": "flip of seen", "flip_unit_master_id": "seen" },
        { "id": "flip of gained", "flip_unit_master_id": "gained" }])");
    // An entry with NOT_GAINED is not the same as no entry: it marks the unit as seen.
    for (auto [kind, status] :
        { std::pair{ "gained", UnitBook::GAINED }, { "hidden", UnitBook::GAINED }, { "seen", UnitBook::NOT_GAINED } }) {
        UnitBook entry;
        entry.setUnitMasterId(kind);
        entry.setStatus(status);
        entry.save();
    }

    // young is GAINED through the form it evolves into. seen stops at SEEN because hidden, the
    // next form, has no profile on offer yet, so the walk does not get as far as "gained". A flip
    // takes over SEEN from its counterpart but not GAINED. ring leads to itself and must still
    // come to an end.
    for (auto [kind, status] : { std::pair{ "gained", Unit2::GAINED }, { "young", Unit2::GAINED },
             { "seen", Unit2::SEEN }, { "hidden", Unit2::NOT_GAINED }, { "flip of seen", Unit2::SEEN },
             { "flip of gained", Unit2::NOT_GAINED }, { "ring", Unit2::NOT_GAINED } })
        EXPECT_EQ(unitOf(kind)->getGainedProfileStatus(), status) << kind;

    const auto late = unitOf("hidden");
    EXPECT_EQ(UserData::getInstance()->getGainedUnitProfileCountFromUnits({ late, unitOf("young") }), 1);
    // The unit was made before this change, so its status follows the tables at the time of
    // asking.
    Masters::put("unit_profile", R"([{ "id": "hidden" }])");
    EXPECT_EQ(late->getGainedProfileStatus(), Unit2::GAINED);
}

}
