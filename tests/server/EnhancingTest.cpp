/*
 * Feeds units and stacks of material to one target unit and checks what it gains, what is taken
 * and which requests are refused. The fixture hands a rider a fixed stock, and enhance sends
 * materials together with the price the player expects to pay. Set changes the target directly on
 * the server to bring it near a limit, and look reads the outcome from the saved state and not
 * from the answer.
 */
#include "server/game/goods/Units.h"
#include "tests/server/Riding.h"

namespace {

using namespace riding;
using server::Call;
using server::Row;
namespace unit = server::unit;

// "6" is of kind 16, a fire unit that can break its limit three times, and "7" and "8" are copies of it. "9" is of kind
// 26, and there are stacks of lanterns (39) and of notebooks (41), which feed every skill.
struct Enhancing : testing::Test {
    // The order of the gifts matters: new units are numbered as they come, and the tests name them
    // by these ids.
    Enhancing()
    {
        rider.act([](Call& call) {
            give(call, { Good::Unit, 3, "16" });
            give(call, { Good::Unit, 1, "26", 4 });
            give(call, { Good::Unit, 30, "39" });
            give(call, { Good::Unit, 12, "41" });
            give(call, { Good::Sc1, 500000 });
        });
    }

    // The server compares the price with its own. In these tests it is 100 coins for each material
    // and each level of the target, so ten materials at level 50 cost 10 x 100 x 50 = 50000.
    Rider::Answer enhance(std::string_view materials, int price) const
    {
        const Row params = json::parse(materials);
        params.set("target_unit_id", "6");
        params.set("sc1", price);
        return rider.call("enhance_compose", params);
    }

    Row look(const char* id = "6") const { return server::findUnit(rider.look(), id); }
    void set(const char* key, int value) const
    {
        rider.act([=](Call& call) { server::findUnit(call.player, "6").set(key, value); });
    }

    support::LocalServer server;
    Rider rider{ server };
};

}

TEST_F(Enhancing, RefusesWhatIsWrongAndThenNothingHasHappened)
{
    rider.call("favorite", json::parse(R"({ "target_units": { "8": true } })"));
    const int coins = rider.count(Good::Sc1);
    // The first case fails for "1", which is in a deck, and the second for the favorite "8". One
    // unit at level 1 costs 100, so 200 is a wrong price. Eleven lanterns are refused although
    // 1100 would be right, while ten materials are accepted in the next test.
    for (auto [materials, price, code] : {
             std::tuple(R"({ "material_unit_ids": ["7", "1"] })", 200, 10320102),
             { R"({ "material_unit_ids": ["7", "8"] })", 200, 10320103 },
             { R"({ "material_unit_ids": ["7", "6"] })", 200, 10100102 },
             { R"({ "material_unit_ids": ["7", "7"] })", 200, 10100102 },
             { R"({ "material_unit_ids": ["7"] })", 200, 10100212 },
             { R"({ "material_unit_ids": ["7"], "amenity_label": "season_pass" })", 100, 10320104 },
             { R"({ "materials": [{ "unit_master_id": "39", "quantity": 11 }] })", 1100, 10100102 },
             { "{}", 0, 10100102 },
         })
        EXPECT_EQ(enhance(materials, price).getErrorCode(), code) << materials;
    EXPECT_TRUE(look("7"));
    EXPECT_EQ(rider.count(Good::Sc1), coins);

    // With no coins left, a request that is otherwise right fails for the money alone.
    rider.act([](Call& call) { take(call, { Good::Sc1, server::countHeld(call, Good::Sc1) }); });
    EXPECT_EQ(enhance(R"({ "material_unit_ids": ["7"] })", 100).getErrorCode(), 10200103);
}

TEST_F(Enhancing, ACopyBreaksTheLimitBeforeTheLevelsAreCounted)
{
    set(unit::LEVEL, 50);
    // At rank 0, level 50 is the end. The copy "7" lifts the limit first, and so the experience of
    // the same request can carry the unit beyond 50.
    const auto answer =
        enhance(R"({ "material_unit_ids": ["7"], "materials": [{ "unit_master_id": "39", "quantity": 9 }] })", 50000);
    ASSERT_EQ(answer.getErrorCode(), 0);
    EXPECT_NE(answer.text("success_type"), "");
    EXPECT_FALSE(look("7"));
    EXPECT_EQ(rider.count(Good::Unit, "39"), 21);
    EXPECT_EQ(look().integer(unit::LIMIT_BREAK_RANK), 1);
    EXPECT_GT(look().integer(unit::LEVEL), 50);
}

TEST_F(Enhancing, AUnitAtTheEndOfEverythingTakesNoMore)
{
    set(unit::LIMIT_BREAK_RANK, 3);
    set(unit::LEVEL, 70);
    set(unit::SKILL_LEVEL, 4);
    // Ten notebooks at level 70 cost 70000. The skill reaches 5, its last level, and what is left
    // over is dropped, so its experience reads 0. After that nothing can grow, and the next
    // material is refused.
    EXPECT_EQ(enhance(R"({ "materials": [{ "unit_master_id": "41", "quantity": 10 }] })", 70000).getErrorCode(), 0);
    EXPECT_EQ(look().integer(unit::SKILL_LEVEL), 5);
    EXPECT_EQ(look().integer(unit::SKILL_EXPERIENCE), 0);
    EXPECT_EQ(enhance(R"({ "material_unit_ids": ["9"] })", 7000).getErrorCode(), 10320101);
}

// At rank 0 with level 50 and skill 5 the notebooks would have no effect, so they are refused and
// neither they nor the coins are taken.
TEST_F(Enhancing, NothingIsTakenForNothing)
{
    set(unit::LEVEL, 50);
    set(unit::SKILL_LEVEL, 5);
    const int coins = rider.count(Good::Sc1);
    EXPECT_EQ(
        enhance(R"({ "materials": [{ "unit_master_id": "41", "quantity": 2 }] })", 10000).getErrorCode(), 10320101);
    EXPECT_EQ(rider.count(Good::Unit, "41"), 12);
    EXPECT_EQ(rider.count(Good::Sc1), coins);
}

TEST_F(Enhancing, ATicketMakesItCheaper)
{
    rider.act([](Call& call) {
        call.player.open("monthly_ticket", "amenity_label", "season_pass").set("ticket_end_datetime", call.now);
    });
    const int coins = rider.count(Good::Sc1);
    // The request still states the full price of 100, while the ticket makes the server take 80.
    const auto answer = enhance(R"({ "material_unit_ids": ["9"], "amenity_label": "season_pass" })", 100);
    EXPECT_EQ(answer.text("amenity_label"), "season_pass");
    EXPECT_EQ(rider.count(Good::Sc1), coins - 80);
}
