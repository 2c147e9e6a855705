/*
 * Sends decks and lent units to the server as a rider and checks which it keeps and which it
 * refuses. The helpers fetch the stored state, change one slot, send the whole and return the
 * error code, with 0 for success. Where a test needs a state that a request can't bring about, it
 * changes the player's data at the server through act.
 */
#include "server/game/goods/Units.h"
#include "tests/server/Riding.h"

namespace {

using namespace riding;
using server::Row;

constexpr int BAD_REQUEST = 10100102;
constexpr int COSTS_TOO_MUCH = 10340101;

class Decks : public testing::Test {
protected:
    // Sends the stored decks after a change to one slot of the second.
    int saveWith(const std::string& slot, const std::string& held, const std::string& currentId = "deck2") const
    {
        // The object is a part of box and not a copy, so setting a slot in it changes what
        // box.get() sends.
        const Row box = rider.look().row("deck_box");
        box.object("deck2").set(slot, held);
        return rider.call("deck", server::json::object({ { "current_deck_id", currentId }, { "deck_box", box.get() } }))
            .getErrorCode();
    }

    int lend(const std::string& slot, const std::string& unitId) const
    {
        const Row lent = rider.look().row("rental_unit");
        lent.set(slot, unitId);
        return rider.call("rental_unit", server::json::object({ { "rental_unit", lent.get() } })).getErrorCode();
    }

    Row secondDeck() const { return rider.look().row("deck_box").object("deck2"); }

    // Has to stand before the rider, who is made from it: members are constructed in the order of
    // their declaration.
    support::LocalServer server;
    Rider rider{ server };
};

}

TEST_F(Decks, AreKeptWholeOrNotAtAll)
{
    // The cases run on one rider, and what is accepted stays for the next. A slot for a unit may
    // be empty but the leader's may not, no unit may stand in a deck twice, and the deck named as
    // the current one has to exist.
    const struct {
        const char* slot;
        const char* held;
        const char* current;
        int code;
    } CASES[] = {
        { "unit1", "2", "deck2", 0 },
        { "unit1", "", "deck3", 0 },
        { "unit1", "1", "deck2", BAD_REQUEST }, // the leader
        { "unit1", "77", "deck2", BAD_REQUEST },
        { "leader", "", "deck2", BAD_REQUEST },
        { "artifact1", "9", "deck2", BAD_REQUEST },
        { "bike", "9", "deck2", BAD_REQUEST },
        { "unit1", "2", "deck16", BAD_REQUEST },
        { "unit1", "2", "", BAD_REQUEST },
    };
    for (const auto& each : CASES) {
        const Row before = rider.look().row("deck_box");
        EXPECT_EQ(saveWith(each.slot, each.held, each.current), each.code) << each.slot << " " << each.held;
        if (each.code == 0) {
            EXPECT_EQ(secondDeck().text(each.slot), each.held);
            EXPECT_EQ(rider.look().info().text("current_deck_id"), each.current);
        } else {
            // A refusal must leave all decks as they were, not just the slot that was wrong.
            EXPECT_TRUE(json_equal(before, rider.look().row("deck_box"))) << each.slot << " " << each.held;
        }
    }
}

TEST_F(Decks, MayCostTooMuchOnlyIfTheyDidBefore)
{
    std::string dearId;
    rider.act([&](server::Call& call) {
        for (int count = 0; count < 4; ++count)
            dearId = addUnit(call, "33", 1, 1).text("a");
    });
    // The number of the last of the four units. They are numbered in a row, so dear - slot + 1
    // goes back through them: with 20 as the last, slots 1 to 4 get 20, 19, 18 and 17.
    const int dear = std::stoi(dearId);
    int code = 0;
    // Stops at the first refusal, as a later success would overwrite the code.
    for (int slot = 1; slot <= 4 && code == 0; ++slot)
        code = saveWith("unit" + std::to_string(slot), std::to_string(dear - slot + 1));
    EXPECT_EQ(code, COSTS_TOO_MUCH);

    // Evolving makes a unit dearer where it stands.
    rider.act([&](server::Call& call) {
        // Written past the check of the request, which would refuse such a deck.
        const Row deck = call.player.row("deck_box").object("deck2");
        for (int slot = 1; slot <= 4; ++slot)
            deck.set("unit" + std::to_string(slot), std::to_string(dear - slot + 1));
    });
    // The deck is still too dear, but it was so before. Changes that don't add to it, such as a
    // bike or an emptied slot, are accepted.
    EXPECT_EQ(saveWith("bike", "1"), 0);
    EXPECT_EQ(saveWith("unit4", ""), 0);
}

TEST_F(Decks, AUnitIsLentForItsOwnElementsAndForAny)
{
    const struct {
        const char* slot;
        const char* unitId;
        int code;
    } CASES[] = {
        { "rental_unit_fire_id", "", 0 },
        { "rental_unit_fire_id", "1", 0 },
        { "rental_unit_fire_id", "2", BAD_REQUEST },
        { "rental_unit_free_id", "2", 0 },
        { "rental_unit_free_id", "99", BAD_REQUEST },
    };
    for (const auto& each : CASES)
        EXPECT_EQ(lend(each.slot, each.unitId), each.code) << each.slot << " " << each.unitId;
    // The refused "99" has not replaced the unit lent before.
    EXPECT_EQ(rider.look().row("rental_unit").text("rental_unit_free_id"), "2");

    // A lent unit may evolve into another element, and holds up no other slot.
    rider.act([](server::Call& call) { server::findUnit(call.player, "1").set(server::unit::MASTER_ID, "2"); });
    // The fire slot now holds a unit of another element, and yet a change to a different slot is
    // accepted. The slot that does change is still checked, so "1" is refused for light.
    EXPECT_EQ(lend("rental_unit_free_id", "3"), 0);
    EXPECT_EQ(lend("rental_unit_light_id", "1"), BAD_REQUEST);
}
