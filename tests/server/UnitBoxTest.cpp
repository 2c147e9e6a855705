/*
 * Fills a rider's box and then sells from it or marks favourites through the server's calls,
 * checking the error code, the purse and the rows left behind. Every test gets its own server and
 * rider, so ids, stacks and coins start out the same. Gifts go straight into the player's data
 * through rider.act; the calls under test go through codeOf, where 0 means success.
 */
#include "server/game/goods/Units.h"
#include "tests/server/Riding.h"

namespace {

using namespace riding;
using server::Call;

// Beside the five units in the decks: "6" to "8" of kind 26 (20 coins a level) at level 4, "9" of kind 16, which also
// brings ten rings, and stacks of three and twelve.
struct UnitBox : testing::Test {
    UnitBox()
    {
        // The order of the gifts sets the ids that the tests write out, so a new unit belongs
        // after these. Stacks are sold by kind and quantity instead, and the artifacts go by "1"
        // and "2".
        rider.act([](Call& call) {
            give(call, { Good::Unit, 3, "26", 4 });
            give(call, { Good::Unit, 1, "16" });
            give(call, { Good::Unit, 3, "39" });
            give(call, { Good::Unit, 12, "34" });
            give(call, { Good::Artifact, 1, "1" });
            give(call, { Good::Artifact, 1, "5" });
        });
    }

    int codeOf(const std::string& path, std::string_view params) const
    {
        return rider.call(path, json::parse(params)).getErrorCode();
    }

    support::LocalServer server;
    Rider rider{ server };
};

}

TEST_F(UnitBox, ASaleTakesAllOfItAndPaysByLevelOrNothingHappens)
{
    ASSERT_EQ(codeOf("favorite", R"({ "target_units": { "8": true } })"), 0);
    ASSERT_EQ(codeOf("favorite", R"({ "target_material": { "unit_master_id": "39", "favorite": true } })"), 0);
    const int coins = rider.count(Good::Sc1);
    const int rings = rider.count(Good::Ring);
    // The first entry names std::pair because the list's type can't be deduced from braces alone.
    // Several sales start with "6", which could be sold by itself, so one carried out halfway
    // would show in the checks after the loop.
    for (auto [sale, code] : {
             std::pair(R"({ "sell_unit_ids": ["6", "1"] })", 10350101),
             { R"({ "sell_unit_ids": ["6", "8"] })", 10350102 },
             { R"({ "sell_unit_ids": ["6"], "sell_materials": [{ "unit_master_id": "39", "quantity": 1 }] })",
                 10350102 },
             { R"({ "sell_unit_ids": ["6", "6"] })", 10100102 },
             { R"({ "sell_unit_ids": ["6", "77"] })", 10100102 },
             { R"({ "sell_materials": [{ "unit_master_id": "34", "quantity": 11 }] })", 10100102 },
             { R"({ "sell_unit_ids": ["6"], "sell_materials": [{ "unit_master_id": "34", "quantity": 10 }] })",
                 10100102 },
             { R"({ "sell_unit_ids": ["6"], "sell_materials": [{ "unit_master_id": "34", "quantity": -1 }] })",
                 10100102 },
             { R"({ "sell_materials": [{ "unit_master_id": "35", "quantity": 1 }] })", 10100102 },
             { "{}", 10100102 },
         })
        EXPECT_EQ(codeOf("sell", sale), code) << sale;
    EXPECT_TRUE(server::findUnit(rider.look(), "6"));
    EXPECT_EQ(rider.count(Good::Sc1), coins);

    // Unit "7" brings 20 * 4 = 80 coins, "9" brings 200 and the eight of kind 34 bring 100 each,
    // 1080 together. Twelve less eight leaves four in the stack.
    EXPECT_EQ(codeOf("sell",
                  R"({ "sell_unit_ids": ["7", "9"], "sell_materials": [{ "unit_master_id": "34", "quantity": 8 }] })"),
        0);
    EXPECT_FALSE(server::findUnit(rider.look(), "7"));
    EXPECT_EQ(rider.count(Good::Unit, "34"), 4);
    EXPECT_EQ(rider.count(Good::Sc1), coins + 20 * 4 + 200 + 8 * 100);
    EXPECT_EQ(rider.count(Good::Ring), rings + 10);
}

TEST_F(UnitBox, ArtifactsAreSoldByTheSameRules)
{
    const int coins = rider.count(Good::Sc1);
    ASSERT_EQ(codeOf("favorite", R"({ "target_artifacts": { "1": true } })"), 0);
    EXPECT_EQ(codeOf("sell/artifact", R"({ "sell_artifact_ids": ["2", "1"] })"), 10350102);
    // The mark comes off first, so that the next refusal can only be due to the deck.
    ASSERT_EQ(codeOf("favorite", R"({ "target_artifacts": { "1": false } })"), 0);
    rider.act([](Call& call) { call.player.row("deck_box").object("deck1").set("artifact1", "1"); });
    EXPECT_EQ(codeOf("sell/artifact", R"({ "sell_artifact_ids": ["1"] })"), 10350101);

    EXPECT_EQ(codeOf("sell/artifact", R"({ "sell_artifact_ids": ["2"] })"), 0);
    // The coins were counted before the refusals, so this also shows that those paid nothing.
    EXPECT_EQ(rider.count(Good::Sc1), coins + 500);
    EXPECT_FALSE(rider.look().find("artifact_box", "id", "2"));
    EXPECT_TRUE(rider.look().find("artifact_book", "artifact_master_id", "5"));
}

TEST_F(UnitBox, OnlyWhatIsOwnedCanBeAFavourite)
{
    // One unknown id refuses the whole request, so "6" stays unmarked too.
    EXPECT_EQ(codeOf("favorite", R"({ "target_units": { "6": true, "77": true } })"), 10100102);
    EXPECT_FALSE(server::findUnit(rider.look(), "6").flag(server::unit::FAVORITE));
    EXPECT_EQ(codeOf("favorite", R"({ "target_material": { "unit_master_id": "35", "favorite": true } })"), 10100102);
    const auto answer = rider.call("favorite", json::parse(R"({ "target_units": { "6": true } })"));
    EXPECT_EQ(answer.list("unit_box").size(), 1u);
}

TEST_F(UnitBox, ASaleBringsRingsAlsoWithoutARingShop)
{
    server.game.advanceTime(-7L * 365 * 24 * 3600);
    const int rings = rider.count(Good::Ring);
    EXPECT_EQ(codeOf("sell", R"({ "sell_unit_ids": ["9"] })"), 0);
    EXPECT_EQ(rider.count(Good::Ring), rings + 10);
    EXPECT_EQ(codeOf("sell/artifact", R"({ "sell_artifact_ids": ["2"] })"), 0);
    // Only that the artifact brings rings is checked, not how many.
    EXPECT_GT(rider.count(Good::Ring), rings + 10);
}
