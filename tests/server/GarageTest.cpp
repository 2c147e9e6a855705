/*
 * Checks how a player's bikes are strengthened, dismantled, named, dressed and bought, by sending
 * requests to a local server and reading the garage afterwards. Most cases stand in tables that
 * run from top to bottom against one player, so a row depends on what the rows before it have used
 * up or paid. Parts, gems and extra bikes are put in directly through rider.act where a request
 * would be a detour. The last two tests need no fixture, as one wants a veteran and the other
 * starts its server twice.
 */
#include "server/game/goods/Bikes.h"
#include "tests/server/Riding.h"
#include "tests/support/TempFolder.h"

namespace {

using namespace riding;

constexpr int BAD_REQUEST = 10100102;
constexpr int OTHER_PRICE = 10100212;
constexpr int NOT_ENOUGH_GEMS = 10200102;
constexpr int GARAGE_IS_FULL = 10620104;

// A bike from the shop, by its special price and by its regular one.
constexpr char NIGHT_MAIL_FIRST[] = R"({ "bike_shop_item_id": "1", "bike_skin_master_id": "2",
    "bike_main_parts_master_id": "2", "type": "bike_set", "price": 15 })";
// Differs from the request above only in its price, which is the one asked from the second
// purchase on.
constexpr char NIGHT_MAIL[] = R"({ "bike_shop_item_id": "1", "bike_skin_master_id": "2",
    "bike_main_parts_master_id": "2", "type": "bike_set", "price": 30 })";

class Garage : public testing::Test {
protected:
    int call(const std::string& path, std::string_view params) const
    {
        return rider.call(path, json::parse(params)).getErrorCode();
    }

    // Gives an empty row, which tests as false, when the garage has no such bike.
    Row bike(const std::string& id = "1") const { return rider.look().find("bike_box", "id", id); }

    // The levels come in the order of the bike's list of sub parts, so a test can compare them all
    // at once.
    std::vector<int> subLevels() const
    {
        std::vector<int> levels;
        for (const Row& part : bike().list("bike_sub_parts"))
            levels.push_back(part.integer("bike_sub_parts_level"));
        return levels;
    }

    void give(const std::vector<server::Item>& items) const
    {
        rider.act([&](server::Call& call) {
            // The qualifier is needed: within the class a plain give would find this method and
            // not the server's function.
            for (const auto& item : items)
                server::give(call, item);
        });
    }

    // Declared before rider, which is initialised with it.
    support::LocalServer server;
    Rider rider{ server };
};

}

TEST_F(Garage, WhatStrengtheningTookComesBackWhenTheBikeIsDismantled)
{
    give({ { Good::MainParts, 5, "1" }, { Good::SubParts, 4, "1" }, { Good::SubParts, 2, "2" } });
    // The order matters. Slot 2 is refused part 1 both before and after slot 1 has it, then takes
    // part 2. The main part goes from level 1 to its best, 3, in two steps, and a further one is
    // refused although parts are left.
    const struct {
        const char* params;
        int code;
    } CASES[] = {
        { R"({ "bike_id": "1", "bike_parts_type": "main", "bike_parts_master_id": "1" })", 0 },
        { R"({ "bike_id": "1", "bike_parts_type": "main", "bike_parts_master_id": "1" })", 0 },
        { R"({ "bike_id": "1", "bike_parts_type": "main", "bike_parts_master_id": "1" })", BAD_REQUEST }, // at its best
        { R"({ "bike_id": "1", "bike_parts_type": "main", "bike_parts_master_id": "2" })", BAD_REQUEST },
        { R"({ "bike_id": "9", "bike_parts_type": "main", "bike_parts_master_id": "1" })", BAD_REQUEST },
        { R"({ "bike_id": "1", "bike_parts_type": "sub", "slot": 2, "bike_parts_master_id": "1" })", BAD_REQUEST },
        { R"({ "bike_id": "1", "bike_parts_type": "sub", "slot": 1, "bike_parts_master_id": "1" })", 0 },
        { R"({ "bike_id": "1", "bike_parts_type": "sub", "slot": 2, "bike_parts_master_id": "1" })", BAD_REQUEST },
        { R"({ "bike_id": "1", "bike_parts_type": "sub", "slot": 2, "bike_parts_master_id": "2" })", 0 },
        { R"({ "bike_id": "1", "bike_parts_type": "sub", "slot": 3, "bike_parts_master_id": "3" })", BAD_REQUEST },
        { R"({ "bike_id": "1", "bike_parts_type": "sub", "slot": 2, "bike_parts_master_id": "3" })", BAD_REQUEST },
        { R"({ "bike_id": "1", "bike_parts_type": "sub", "slot": 1, "bike_parts_master_id": "1" })", 0 },
        { R"({ "bike_id": "1", "bike_parts_type": "sub", "slot": 1, "bike_parts_master_id": "1" })", 0 },
        { R"({ "bike_id": "1", "bike_parts_type": "sub", "slot": 2, "bike_parts_master_id": "2" })", 0 },
    };
    for (const auto& each : CASES)
        EXPECT_EQ(call("bike/enhance", each.params), each.code) << each.params;
    // Two steps took 3 of the 5 main parts and left 2. Slot 1 used all 4 of its part to reach
    // level 3, and slot 2 both of its own to reach level 2.
    EXPECT_EQ(bike().integer("bike_main_parts_level"), 3);
    EXPECT_EQ(subLevels(), (std::vector{ 3, 2 }));
    EXPECT_EQ(rider.count(Good::MainParts, "1"), 2);
    EXPECT_EQ(rider.count(Good::SubParts, "1"), 0);
    EXPECT_EQ(rider.count(Good::SubParts, "2"), 0);

    // The only bike stays, and so does one that a deck rides.
    EXPECT_EQ(call("bike/overhaul", R"({ "bike_id": "1" })"), BAD_REQUEST);
    // With a second bike the first is no longer the only one, so the refusal that follows can only
    // come from the decks.
    rider.act([](server::Call& call) { addBike(call, "1", "1"); });
    EXPECT_EQ(call("bike/overhaul", R"({ "bike_id": "1" })"), BAD_REQUEST);
    rider.act([](server::Call& call) {
        // Every deck has to change over, since one that still rode bike 1 would keep it from being
        // dismantled. Row refers to the deck within the player, so the change is stored.
        for (auto [name, deck] : json::members(call.player.row("deck_box")))
            Row(deck).set("bike", "2");
    });
    const auto answer = rider.call("bike/overhaul", json::parse(R"({ "bike_id": "1" })"));
    EXPECT_EQ(answer.getErrorCode(), 0);
    EXPECT_EQ(answer.list("bike_box").front().text("operation"), "delete");
    EXPECT_EQ(answer.list("bike_sub_parts_box").size(), 2u);
    EXPECT_FALSE(bike());

    // Whoever has lost the answer gets it again, but not the parts.
    server.game.advanceTime(60);
    // The bike is gone by now, yet the request must not fail. The clock has moved so that the
    // answer is seen to be the same a minute later.
    const auto repeated = rider.call("bike/overhaul", json::parse(R"({ "bike_id": "1" })"));
    EXPECT_EQ(repeated.getErrorCode(), 0);
    for (const char* section : { "bike_box", "bike_main_parts_box", "bike_sub_parts_box" })
        EXPECT_TRUE(json_equal(repeated.value(section), answer.value(section))) << section;
    // The bike gives back the 3 main parts it absorbed and the one it was built with, hence 4. The
    // sub parts come back in full, 4 and 2. A second payment for the repeated request would show
    // here.
    EXPECT_EQ(rider.count(Good::MainParts, "1"), 2 + 4);
    EXPECT_EQ(rider.count(Good::SubParts, "1"), 4);
    EXPECT_EQ(rider.count(Good::SubParts, "2"), 2);
}

TEST_F(Garage, ABikeTakesNamesAndSkinsThatThePlayerMayGiveIt)
{
    // Length is counted in UTF-16 units, and each scooter takes two of them: six and an
    // exclamation mark make 13 and pass, seven make 14 and do not. Braces and brackets are
    // ordinary characters in a name, while one made only of spaces, the wide one included, counts
    // as empty. Skin 3 is refused here because the player does not own it yet.
    const struct {
        const char* path;
        const char* key;
        const char* value;
        int code;
    } CASES[] = {
        { "bike/name", "name", "Thunder {0} [", 0 },
        { "bike/name", "name", "\U0001F6F5\U0001F6F5\U0001F6F5\U0001F6F5\U0001F6F5\U0001F6F5!", 0 }, // 13 units
        { "bike/name", "name", "\U0001F6F5\U0001F6F5\U0001F6F5\U0001F6F5\U0001F6F5\U0001F6F5\U0001F6F5", BAD_REQUEST },
        { "bike/name", "name", "", BAD_REQUEST },
        { "bike/name", "name", " \u3000 ", BAD_REQUEST },
        { "bike/skin", "bike_skin_master_id", "3", BAD_REQUEST },
        { "bike/skin", "bike_skin_master_id", "1", 0 },
    };
    for (const auto& each : CASES) {
        const auto params = json::object({ { "bike_id", "1" }, { each.key, each.value } });
        EXPECT_EQ(rider.call(each.path, params).getErrorCode(), each.code) << each.value;
    }
    // The same skin that was refused above is accepted once the player has it.
    give({ { Good::BikeSkin, 1, "3" } });
    EXPECT_EQ(call("bike/skin", R"({ "bike_id": "1", "bike_skin_master_id": "3" })"), 0);
    EXPECT_EQ(bike().text("bike_skin_master_id"), "3");
}

TEST_F(Garage, TheShopChargesByHowOftenSomethingWasBought)
{
    const auto list = rider.call("bike/shop/list");
    ASSERT_EQ(list.list("bike_shop_item").size(), 6u);
    // Looking at the list must not leave a record of purchases behind.
    EXPECT_TRUE(rider.look().rows("bike_shop_item").empty());

    // The player starts with 50 gems. The parts cost 1 the first time, 3 the second and 5 from
    // then on, and several at once are accepted only at the regular price: 2 for 10 pass, but 2
    // for 6 do not. Ten is the most in one purchase, so 11 are a bad request while 10 fail only
    // for want of gems. Refused rows repeat the number of gems before them, as they may take
    // nothing.
    const struct {
        const char* params;
        int code;
        int gems; // left
    } CASES[] = {
        { R"({ "bike_shop_item_id": "2", "type": "bike_parts", "price": 1, "count": 1 })", 0, 49 },
        { R"({ "bike_shop_item_id": "2", "type": "bike_parts", "price": 6, "count": 2 })", BAD_REQUEST, 49 },
        { R"({ "bike_shop_item_id": "2", "type": "bike_parts", "price": 1, "count": 1 })", OTHER_PRICE, 49 },
        { R"({ "bike_shop_item_id": "2", "type": "bike_parts", "price": 3, "count": 1 })", 0, 46 },
        { R"({ "bike_shop_item_id": "2", "type": "bike_parts", "price": 10, "count": 2 })", 0, 36 },
        { R"({ "bike_shop_item_id": "2", "type": "bike_parts", "price": 55, "count": 11 })", BAD_REQUEST, 36 },
        { R"({ "bike_shop_item_id": "2", "type": "bike_parts", "price": 50, "count": 10 })", NOT_ENOUGH_GEMS, 36 },
        { R"({ "bike_shop_item_id": "2", "type": "bike_set", "price": 5 })", BAD_REQUEST, 36 },
        { R"({ "bike_shop_item_id": "9", "type": "bike_set", "price": 5 })", BAD_REQUEST, 36 },
        { R"({ "bike_shop_item_id": "1", "bike_skin_master_id": "5", "bike_main_parts_master_id": "2",
            "type": "bike_set", "price": 15 })",
            BAD_REQUEST, 36 },
        { NIGHT_MAIL_FIRST, 0, 21 },
        { NIGHT_MAIL, NOT_ENOUGH_GEMS, 21 },
    };
    for (const auto& each : CASES) {
        EXPECT_EQ(call("bike/shop/buy", each.params), each.code) << each.params;
        EXPECT_EQ(rider.count(Good::Hc), each.gems) << each.params;
    }
    // Purchases of 1, 1 and 2 parts went through, which makes 4.
    EXPECT_EQ(rider.count(Good::MainParts, "1"), 4);
    EXPECT_EQ(bike("2").text("bike_skin_master_id"), "2");
    EXPECT_EQ(rider.look().find("bike_skin_book", "bike_skin_master_id", "2").text("status"), "gained");

    // Makes the gems suffice for the price of 30, so that only the full garage can refuse the
    // bike.
    give({ { Good::Hc, 100 } });
    rider.act([](server::Call& call) {
        // The box is counted anew for each bike, so the loop stops at exactly 100 however many
        // there were.
        while (call.player.rows("bike_box").size() < 100)
            addBike(call, "1", "1");
    });
    EXPECT_EQ(call("bike/shop/buy", NIGHT_MAIL), GARAGE_IS_FULL);
}

TEST_F(Garage, SparePartsLieOnTheRoadToIt)
{
    // Opens the quest directly, which spares the test the rides that would lead to it.
    rider.act([](server::Call& call) { openQuest(call, "800403"); });
    const auto ended = ride(rider, startOf("800403"));
    ASSERT_EQ(ended.getErrorCode(), 0);
    EXPECT_EQ(ended.list("quest_reward").size(), 2u);
    // This player starts without spare parts, so the one of each kind comes from the ride.
    EXPECT_EQ(rider.count(Good::MainParts, "1"), 1);
    EXPECT_EQ(rider.count(Good::SubParts, "1"), 1);
}

// The device keeps what it knows of a bike under its id.
TEST(GarageState, ANewBikeHasAnIdThatNoBikeEverHad)
{
    support::LocalServer server;
    const Rider rider(server, "veteran");
    // The last bike is the one to dismantle: a server that numbered a new bike by those still
    // present could hand out just this id again.
    const std::string last = rider.look().rows("bike_box").back().text("id");
    ASSERT_EQ(rider.call("bike/overhaul", json::object({ { "bike_id", last } })).getErrorCode(), 0);
    rider.act([](server::Call& call) { addBike(call, "1", "1"); });
    EXPECT_FALSE(rider.look().find("bike_box", "id", last));
}

TEST(GarageState, WhatABikeHasAbsorbedOutlivesARestart)
{
    const support::TempFolder folder;
    // Each call starts a server on the same state folder and shuts it down on return, so two calls
    // have a restart between them. An empty id creates a new veteran; any other brings back the
    // player of an earlier call. The result holds the player's id and the main parts of kind 3
    // that are left.
    const auto call = [&](const char* path, const char* params, const std::string& id) {
        support::LocalServer server(folder.path("state"));
        const Rider rider = id.empty() ? Rider(server, "veteran") : Rider::withId(server, id);
        EXPECT_EQ(rider.call(path, json::parse(params)).getErrorCode(), 0);
        return std::pair(rider.id, rider.count(Good::MainParts, "3"));
    };
    const auto [id, left] =
        call("bike/enhance", R"({ "bike_id": "4", "bike_parts_type": "main", "bike_parts_master_id": "3" })", "");
    // The veteran's only spare part of this kind has gone into bike 4.
    EXPECT_EQ(left, 0);
    // Two parts come back: the one the bike was built with and the one absorbed before the
    // restart. Had the server forgotten the latter, there would be only one.
    EXPECT_EQ(call("bike/overhaul", R"({ "bike_id": "4" })", id).second, 2);
}
