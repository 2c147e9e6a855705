/*
 * Checks how goods are given and taken by calling the functions that change a player, not by
 * sending requests. Work runs on a fresh local server through rider.act, which hands it a Call,
 * and the outcome is read back with rider.count or rider.look. A refusal reaches the test as an
 * exception, which codeOf turns into a number. Steps within a test build on what the earlier ones
 * left with the rider.
 */
#include "server/game/goods/Mail.h"
#include "server/game/goods/Units.h"
#include "server/game/state/Riders.h"
#include "tests/server/Riding.h"

namespace {

using namespace riding;
using server::Call;

class Goods : public testing::Test {
protected:
    // 0 when nothing is refused.
    int codeOf(const std::function<void(Call&)>& work) const
    {
        // Just a Refusal becomes a code, so anything else that act throws still fails the test.
        try {
            rider.act(work);
            return 0;
        } catch (const server::Refusal& refused) {
            return refused.code;
        }
    }

    // Declared before the rider, which is built from it and has to be destroyed first.
    support::LocalServer server;
    Rider rider{ server };
};

}

TEST_F(Goods, AreGivenUpToTheirLimitAndTakenDownToNothing)
{
    // given is what fits on top of a new rider's own goods: Sc2 stops at 10,000 and 200 are there,
    // so an offer of 20,000 adds 9,800. shortage is the code for taking more than is held.
    const struct {
        server::Item item;
        int given;
        int shortage;
    } CASES[] = {
        { { Good::Hc, 7 }, 7, 10200102 },
        { { Good::Sc1, INT_MAX }, 99'999'999 - 5000, 10200103 },
        { { Good::Sc2, 20'000 }, 9800, 10200103 },
        { { Good::QuestKey, 1000 }, 999 - 3, 10200103 },
        { { Good::Stamina, 50 }, 50, 10380101 },
        { { Good::GachaTicket, 2, "1" }, 2, 10200103 },
        { { Good::SubParts, 1000, "1" }, 1000, 10200103 },
        { { Good::Unit, 10'000, "39" }, 9999, 10200103 },
    };
    for (const auto& each : CASES) {
        server::Item item = each.item;
        rider.act([&](Call& call) { EXPECT_EQ(give(call, item).count, each.given); });
        // One more than is held is refused as a whole: the next take asks for exactly the held
        // count and still finds it.
        item.count = rider.count(item.good, item.id) + 1;
        EXPECT_EQ(codeOf([&](Call& call) { take(call, item); }), each.shortage);
        --item.count;
        EXPECT_EQ(codeOf([&](Call& call) { take(call, item); }), 0);
        EXPECT_EQ(rider.count(item.good, item.id), 0);
    }
    EXPECT_TRUE(rider.look().rows("material_box").empty()) << "an empty stack goes";
    EXPECT_EQ(codeOf([](Call& call) { take(call, { Good::Hc, -5 }); }), 10100102);
}

TEST_F(Goods, AUnitThatIsKeptIsNotTakenAndItsIdNeverComesAgain)
{
    constexpr server::KeptCodes CODES{ .inDeck = 1, .favorite = 2 };
    rider.act([](Call& call) {
        const server::Given given = give(call, { Good::Unit, 2, "26" });
        EXPECT_TRUE(given.isFirst);
        given.rows.at(0).set("h", true);
        call.player.row("rental_unit").set("rental_unit_free_id", given.rows.at(1).text("a"));
    });
    // The order matters, since "7" can go once and the second try finds no such unit. The id is
    // captured by a copy because not every compiler lets a lambda capture a structured binding.
    for (auto [id, code] : { std::pair("1", 1), { "6", 2 }, { "7", 0 }, { "7", 10100102 } })
        EXPECT_EQ(codeOf([&, id = id](Call& call) { takeUnit(call, id, CODES); }), code) << id;
    EXPECT_EQ(rider.look().row("rental_unit").text("rental_unit_free_id"), "");

    // Id 7 has just gone, yet the next unit gets 8, and having owned a "26" before still counts.
    rider.act([&](Call& call) {
        const server::Given given = give(call, { Good::Unit, 1, "26" });
        EXPECT_FALSE(given.isFirst);
        EXPECT_EQ(given.rows.at(0).text("a"), "8");
        takeArtifact(
            call, give(call, { Good::Artifact, 1, "3" }).rows.at(0).text("id"), CODES); // unit "1" is in a deck
    });
}

TEST_F(Goods, StaminaComesBackAndKeepsThePartOfAPointThatHasRun)
{
    rider.act([](Call& call) { take(call, { Good::Stamina, 10 }); });
    // The numbers fit a point every 600 seconds: 1500 seconds bring 2 and leave 300 running, so 10
    // + 2 - 1 is 11. Had the second take restarted the clock, 300 more seconds would not complete
    // a point.
    server.game.advanceTime(1500);
    rider.act([](Call& call) { take(call, { Good::Stamina, 1 }); });
    EXPECT_EQ(rider.count(Good::Stamina), 11);
    server.game.advanceTime(300);
    EXPECT_EQ(rider.count(Good::Stamina), 12);
    server.game.advanceTime(1'000'000);
    EXPECT_EQ(rider.count(Good::Stamina), 20);
}

TEST_F(Goods, ExperienceRaisesLevelsAndFillsTheStamina)
{
    rider.act([](Call& call) {
        take(call, { Good::Stamina, 15 });
        // 60 and 140 pay for two levels and 9 are left over. Stamina goes from 5 to 22, past the
        // 20 it was full at before.
        give(call, { Good::Experience, 60 + 140 + 9 });
        EXPECT_EQ(call.player.info().integer("level"), 3);
        EXPECT_EQ(call.player.info().integer("current_experience"), 9);
        EXPECT_EQ(countHeld(call, Good::Stamina), 22);
        EXPECT_EQ(call.answer.list("user_info").size(), 1u) << "a row goes out once";

        EXPECT_LT(give(call, { Good::Experience, INT_MAX }).count, 200'000);
        EXPECT_EQ(call.player.info().integer("level"), 30);

        const Row unit = server::findUnit(call.player, "1");
        addUnitExperience(call, unit, INT_MAX);
        EXPECT_EQ(std::pair(unit.integer("b"), unit.integer("d")), std::pair(30, 0));
    });
}

TEST_F(Goods, AMailHoldsItsGiftsUntilTheyAreGiven)
{
    rider.act(
        [](Call& call) { postMail(call, json::parse(R"({"hc": 3, "artifacts": [{"artifact_master_id": "2"}]})")); });
    EXPECT_EQ(rider.count(Good::Hc), 50);
    rider.act([](Call& call) { giveAll(call, call.player.find("mail_box", "status", "unread")); });
    EXPECT_EQ(rider.count(Good::Hc), 53);
    EXPECT_TRUE(rider.look().find("artifact_box", "artifact_master_id", "2"));
}

TEST_F(Goods, WhatTheSampleRidersLendHasTheElementOfItsSlot)
{
    rider.act([](Call& call) {
        const auto ids = call.world.players.getRiderIds();
        EXPECT_EQ(ids.size(), 40u);
        std::map<std::string, std::set<std::string>> elements; // by the slot
        for (const std::string& id : ids) {
            const Row lender = describeLender(call, call.findPlayer(id));
            EXPECT_EQ(lender.text("leader_unit.f"), id);
            for (auto [slot, unit] : json::members(lender.object("rental_unit")))
                elements[std::string(slot)].insert(
                    json::dump(json::array({ call.tables.find("unit", Row(unit).text("g")).value("element") })));
        }
        // This slot is not held to one element. Each of the others must show the same element for
        // all lenders, and together they cover 5.
        elements.erase("rental_unit_free");
        std::set<std::string> all;
        for (const auto& [slot, found] : elements) {
            EXPECT_EQ(found.size(), 1u) << slot;
            all.insert(found.begin(), found.end());
        }
        EXPECT_EQ(all.size(), 5u);
    });
}
