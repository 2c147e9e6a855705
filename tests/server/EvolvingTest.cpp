/*
 * Evolves units, raises an ability and collects the unit of a lesson, and checks that each is paid
 * for once and that a refusal leaves everything as it was. The fixture gives a rider units on both
 * sides of the required level, with materials and coins. Requests go out as JSON text and mostly
 * come back as an error code, while the results are read from the server's state.
 */
#include "server/game/goods/Units.h"
#include "tests/server/Riding.h"

namespace {

using namespace riding;
using server::Call;
namespace unit = server::unit;

// "1" to "4" are in the decks. "6" is of kind 1 at its highest level and evolves into 6 with two lanterns 34 for 2000;
// "7" is the same but young. "8" of kind 23 may become 24 or 25.
struct Evolving : testing::Test {
    // New units are numbered in the order of the gifts, so this order makes them "6", "7" and "8".
    // Level 30 against 29 decides whether kind 1 may evolve.
    Evolving()
    {
        rider.act([](Call& call) {
            give(call, { Good::Unit, 1, "1", 30, 3 });
            give(call, { Good::Unit, 1, "1", 29 });
            give(call, { Good::Unit, 1, "23", 30, 3 });
            give(call, { Good::Unit, 5, "34" });
            give(call, { Good::Unit, 3, "35" });
            give(call, { Good::Sc1, 50000 });
        });
    }

    int codeOf(std::string_view params, const std::string& path = "evolve_compose") const
    {
        return rider.call(path, json::parse(params)).getErrorCode();
    }

    // Reads the state anew at each call, so a Row fetched before a request should not be used to
    // judge its effect.
    Row find(const std::string& id) const { return server::findUnit(rider.look(), id); }

    support::LocalServer server;
    Rider rider{ server };
};

}

// The unit keeps its id while its kind changes. Limit break and favorite mark stay, level and
// skill start again from 1.
TEST_F(Evolving, AUnitStaysItselfAndPaysOnce)
{
    // A favorite and a deck leader may evolve, though either would be refused as material.
    rider.act([](Call& call) {
        const Row target = server::findUnit(call.player, "6");
        target.set(unit::LIMIT_BREAK_RANK, 1);
        target.set(unit::FAVORITE, true);
        call.player.row("deck_box").object("deck1").set("leader", "6");
    });
    const int coins = rider.count(Good::Sc1);
    const auto evolve =
        R"({ "target_unit_id": "6", "sc1": 2000, "materials": [{ "unit_master_id": "34", "quantity": 2 }] })";
    ASSERT_EQ(codeOf(evolve), 0);

    const Row evolved = find("6");
    EXPECT_EQ(evolved.text(unit::MASTER_ID), "6");
    EXPECT_EQ(evolved.integer(unit::LEVEL), 1);
    EXPECT_EQ(evolved.integer(unit::SKILL_LEVEL), 1) << "it has another skill now";
    EXPECT_EQ(evolved.integer(unit::LIMIT_BREAK_RANK), 1);
    EXPECT_TRUE(evolved.flag(unit::FAVORITE));
    EXPECT_EQ(rider.look().find("unit_book", "unit_master_id", "6").text("status"), "gained");
    // Two of the five lanterns are gone. The second request finds a unit of kind 6 at level 1, is
    // refused and leaves the three.
    EXPECT_EQ(rider.count(Good::Unit, "34"), 3);
    EXPECT_EQ(rider.count(Good::Sc1), coins - 2000);
    EXPECT_NE(codeOf(evolve), 0) << "sent twice";
    EXPECT_EQ(rider.count(Good::Unit, "34"), 3);
}

TEST_F(Evolving, ARefusalTakesNothing)
{
    const int coins = rider.count(Good::Sc1);
    // Materials must fit exactly: a unit of the wrong kind, three lanterns instead of two and none
    // at all give the same code. A unit in a deck has a code of its own, and the target cannot be
    // its own material. Kind 1 has one way to evolve, so naming a choice is refused as well.
    for (auto [params, code] : {
             std::pair(R"({ "target_unit_id": "7", "sc1": 2000,
                 "materials": [{ "unit_master_id": "34", "quantity": 2 }] })",
                 10330101),
             { R"({ "target_unit_id": "6", "sc1": 2000, "material_unit_ids": ["1"],
                 "materials": [{ "unit_master_id": "34", "quantity": 1 }] })",
                 10330102 },
             { R"({ "target_unit_id": "6", "sc1": 2000, "material_unit_ids": ["7"],
                 "materials": [{ "unit_master_id": "34", "quantity": 1 }] })",
                 10330104 },
             { R"({ "target_unit_id": "6", "sc1": 2000, "materials": [{ "unit_master_id": "34", "quantity": 3 }] })",
                 10330104 },
             { R"({ "target_unit_id": "6", "sc1": 2000 })", 10330104 },
             { R"({ "target_unit_id": "6", "sc1": 2000, "material_unit_ids": ["6"] })", 10100102 },
             { R"({ "target_unit_id": "6", "sc1": 0, "materials": [{ "unit_master_id": "34", "quantity": 2 }] })",
                 10100212 },
             { R"({ "target_unit_id": "6", "multi_evolve_master_id": "24", "sc1": 12000 })", 10100102 },
             { R"({ "target_unit_id": "77", "sc1": 2000 })", 10100102 },
         })
        EXPECT_EQ(codeOf(params), code) << params;

    const auto evolve =
        R"({ "target_unit_id": "6", "sc1": 2000, "materials": [{ "unit_master_id": "34", "quantity": 2 }] })";
    // The mark on the stack as a whole is enough to protect it.
    rider.act([](Call& call) { call.player.find("material_box", "unit_master_id", "34").set("favorite", true); });
    EXPECT_EQ(codeOf(evolve), 10330103);
    EXPECT_EQ(rider.count(Good::Sc1), coins);
    // The mark has to go first, or the request would fail for it again. Taking coins - 1999 leaves
    // 1999, one less than the price.
    rider.act([=](Call& call) {
        call.player.find("material_box", "unit_master_id", "34").set("favorite", false);
        take(call, { Good::Sc1, coins - 1999 });
    });
    EXPECT_EQ(codeOf(evolve), 10200103);
    // After this whole series of refusals the five lanterns and the unit "7" are still there.
    EXPECT_EQ(rider.count(Good::Unit, "34"), 5);
    EXPECT_TRUE(find("7"));
}

TEST_F(Evolving, AUnitBecomesWhatWasChosenAndIsLentOnlyWhereItsNewElementBelongs)
{
    // "8" is lent in two slots at once and "6" in a third, to see which of them the evolution
    // clears.
    rider.act([](Call& call) {
        for (const char* slot : { "rental_unit_forest_id", "rental_unit_free_id" })
            call.player.row("rental_unit").set(slot, "8");
        call.player.row("rental_unit").set("rental_unit_fire_id", "6");
    });
    EXPECT_EQ(codeOf(R"({ "target_unit_id": "8", "multi_evolve_master_id": "25", "sc1": 12000, "materials": [
        { "unit_master_id": "35", "quantity": 3 }] })"),
        0);
    EXPECT_EQ(find("8").text(unit::MASTER_ID), "25");
    const Row lent = rider.look().row("rental_unit");
    // Kind 25 no longer belongs in the forest slot, so that one is emptied. The free slot takes
    // any element and keeps "8", and the fire slot with "6" is not touched, which joined gives
    // "86".
    EXPECT_EQ(lent.text("rental_unit_forest_id"), "");
    EXPECT_EQ(lent.text("rental_unit_free_id") + lent.text("rental_unit_fire_id"), "86");
}

TEST_F(Evolving, AnAbilityRisesOneLevelAtATime)
{
    // The ability starts at level 1, so level 2 is the one step that can be asked for.
    rider.act([](Call& call) {
        server::findUnit(call.player, "6").set(unit::ABILITIES, json::parse(R"([{ "k": "2", "l": 1 }])"));
        give(call, { Good::Unit, 9, "40" });
    });
    const Row raise = json::parse(R"({ "target_unit_id": "6", "ability_master_id": "2", "ability_level": 2,
        "sc1": 4000, "materials": [{ "unit_master_id": "40", "quantity": 2 }] })");
    // Lays a change over the valid request and sends it. The request itself stays as it is, so
    // "{}" sends it unchanged.
    auto ask = [&](auto change) { return rider.call("ability_compose", with(raise, change)).getErrorCode(); };
    // From level 1 to 3 would skip a step, and ability "5" is one the unit does not have.
    EXPECT_EQ(ask(R"({ "ability_level": 3 })"), 10100102);
    EXPECT_EQ(ask(R"({ "ability_master_id": "5" })"), 10100102);
    EXPECT_EQ(ask(R"({ "materials": [] })"), 10330104);
    EXPECT_EQ(ask("{}"), 0);
    EXPECT_EQ(find("6").list(unit::ABILITIES).front().integer("l"), 2);
    EXPECT_EQ(find("6").integer(unit::ABILITY_TOTAL_LEVEL), 2);
    // The ability is at level 2 now, so asking for 2 is no longer the next step. This keeps a
    // repeated request from paying twice.
    EXPECT_EQ(ask("{}"), 10100102) << "sent twice";
}

TEST_F(Evolving, ALessonGivesItsUnitOnce)
{
    const Rider apprentice(server, "apprentice");
    const Row params = json::object({ { "current_tutorial_progress", 5 } });
    const auto answer = apprentice.call("tutorial/progress", params);
    ASSERT_FALSE(answer.list("unit_box").empty());
    EXPECT_EQ(answer.list("unit_box").front().object("data").text(unit::MASTER_ID), "8");
    // Repeating a finished lesson is no error, since the answer to it may have been lost. The
    // progress stays at 6, and the count below finds the unit once.
    EXPECT_EQ(apprentice.call("tutorial/progress", params).getErrorCode(), 0);
    EXPECT_EQ(apprentice.look().info().integer("tutorial_progress"), 6);
    int count = 0;
    for (const Row& owned : apprentice.look().sections.list("unit_box"))
        count += owned.text(unit::MASTER_ID) == "8" ? 1 : 0;
    EXPECT_EQ(count, 1);
}
