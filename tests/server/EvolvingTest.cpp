#include "server/game/goods/Units.h"
#include "tests/server/Riding.h"

namespace {

using namespace riding;
using server::Call;
namespace unit = server::unit;

// "1" to "4" are in the decks. "6" is of kind 1 at its highest level and evolves into 6 with two lanterns 34 for 2000;
// "7" is the same but young. "8" of kind 23 may become 24 or 25.
struct Evolving : testing::Test {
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

    Row find(const std::string& id) const { return server::findUnit(rider.look(), id); }

    support::LocalServer server;
    Rider rider{ server };
};

}

TEST_F(Evolving, AUnitStaysItselfAndPaysOnce)
{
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
    EXPECT_EQ(rider.count(Good::Unit, "34"), 3);
    EXPECT_EQ(rider.count(Good::Sc1), coins - 2000);
    EXPECT_NE(codeOf(evolve), 0) << "sent twice";
    EXPECT_EQ(rider.count(Good::Unit, "34"), 3);
}

TEST_F(Evolving, ARefusalTakesNothing)
{
    const int coins = rider.count(Good::Sc1);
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
                 10100102 },
             { R"({ "target_unit_id": "6", "multi_evolve_master_id": "24", "sc1": 12000 })", 10100102 },
             { R"({ "target_unit_id": "77", "sc1": 2000 })", 10100102 },
         })
        EXPECT_EQ(codeOf(params), code) << params;

    const auto evolve =
        R"({ "target_unit_id": "6", "sc1": 2000, "materials": [{ "unit_master_id": "34", "quantity": 2 }] })";
    rider.act([](Call& call) {
        call.player.find("material_box", "unit_master_id", "34").set("favorite", true);
    });
    EXPECT_EQ(codeOf(evolve), 10330103);
    EXPECT_EQ(rider.count(Good::Sc1), coins);
    rider.act([=](Call& call) {
        call.player.find("material_box", "unit_master_id", "34").set("favorite", false);
        take(call, { Good::Sc1, coins - 1999 });
    });
    EXPECT_EQ(codeOf(evolve), 10200103);
    EXPECT_EQ(rider.count(Good::Unit, "34"), 5);
    EXPECT_TRUE(find("7"));
}

TEST_F(Evolving, AUnitBecomesWhatWasChosen)
{
    EXPECT_EQ(codeOf(R"({ "target_unit_id": "8", "multi_evolve_master_id": "25", "sc1": 12000, "materials": [
        { "unit_master_id": "35", "quantity": 3 }] })"),
        0);
    EXPECT_EQ(find("8").text(unit::MASTER_ID), "25");
}
