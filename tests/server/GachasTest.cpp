/*
 * Plays a rider against a local server and checks which gacha, scratch and ring shop requests it
 * accepts, what they cost and what they leave in the player's boxes. Requests go through
 * rider.call, as from a device; rider.act reaches into the stored player to set up a situation,
 * and rider.look reads the outcome. Every fixture test has a server of its own, so the clock,
 * tables and random seed can be changed freely. The last test also runs the device's code for the
 * same player and compares its list of offers with the server's.
 */
#include "game/master/gacha/GachaProvisionItemReducer.h"
#include "game/master/gacha/GachaUtil.h"
#include "game/userdata/UserData.h"
#include "game/userdata/clock/Time.h"
#include "game/userdata/gacha/ScratchLotteryCount.h"
#include "server/game/gacha/Drawing.h"
#include "server/game/gacha/Offers.h"
#include "server/game/goods/Units.h"
#include "tests/server/Riding.h"
#include "tests/support/Device.h"
#include "tests/support/GameCalls.h"
#include "tests/support/Masters.h"
#include "tests/support/TempFolder.h"

#include <fmt/format.h>

#include <set>

namespace {

using namespace riding;

// Codes that a refused request answers with; one that goes through answers 0.
constexpr int BAD_REQUEST = 10100102;
constexpr int NOT_OFFERED = 10100211;
constexpr int OTHER_PRICE = 10100212;
constexpr int UNDER_MAINTENANCE = 10300113;
constexpr int BOX_IS_FULL = 10310111;
constexpr int NOT_ENOUGH_GEMS = 10200102;
constexpr int NOT_ENOUGH = 10200103;

constexpr std::time_t HOUR = 3600;

Row drawOf(std::string_view params)
{
    return json::parse(params);
}

// This and the rows below are whole requests that pass as they stand, so a test can spoil one
// field at a time. The price is part of the request and has to agree with what the server would
// charge.
const Row ONE = drawOf(R"({"id": "1", "acquirement_number": 1, "hc": 5, "simple_gacha_id": "1", "ui_type": "single"})");
const Row TEN = drawOf(R"({"id": "1", "acquirement_number": 10, "hc": 50, "combination_gacha_id": "1",
    "ui_type": "multiple", "scratch_master_id": "1"})");
const Row WELCOME =
    drawOf(R"({"id": "4", "acquirement_number": 1, "hc": 1, "simple_gacha_id": "4", "ui_type": "single"})");
const Row CHIPS =
    drawOf(R"({"id": "2", "acquirement_number": 3, "sc2": 600, "simple_gacha_id": "6", "ui_type": "multiple"})");
const Row TICKET =
    drawOf(R"({"id": "3", "acquirement_number": 1, "ticket": 1, "simple_gacha_id": "3", "ui_type": "single"})");
const Row RING =
    drawOf(R"({"id": "5", "acquirement_number": 1, "ring": 10, "simple_gacha_id": "5", "ui_type": "single"})");

class Gachas : public testing::Test {
protected:
    // The goods come on top of what the veteran already owns, so tests compare counts before and
    // after instead of expecting fixed totals.
    Gachas()
    {
        rider.act([](server::Call& call) {
            give(call, { Good::Hc, 1000 });
            give(call, { Good::Sc2, 5000 });
            give(call, { Good::Ring, 100 });
        });
    }

    // The fields in change override those of params; the default "{}" sends the request as it is.
    // Only the code comes back, so tests that need the envelopes use rider.call themselves.
    int draw(const Row& params, std::string_view change = "{}") const
    {
        return rider.call("gacha/v2", with(params, change)).getErrorCode();
    }

    size_t countUnits() const { return rider.look().rows("unit_box").size(); }

    // Has to be declared before rider: members are initialised in the order of declaration, and
    // rider is built on this server.
    mutable support::LocalServer server;
    Rider rider{ server, "veteran" };
};

}

TEST_F(Gachas, WhatIsDrawnIsPaidForAndLiesInTheBoxes)
{
    const int gems = rider.count(Good::Hc);
    const size_t units = countUnits();
    const auto answer = rider.call("gacha/v2", TEN);
    ASSERT_EQ(answer.getErrorCode(), 0);
    EXPECT_EQ(rider.count(Good::Hc), gems - 50);
    EXPECT_EQ(countUnits(), units + 10);

    const server::Player player = rider.look();
    ASSERT_EQ(answer.list("envelopes").size(), 10u);
    for (const Row& envelope : answer.list("envelopes")) {
        EXPECT_EQ(envelope.text("type"), "unit");
        // Each envelope names one entry of the box, and that entry must be of the kind the
        // envelope announced.
        EXPECT_EQ(player.find("unit_box", "a", envelope.text("unit_id")).text("g"), envelope.text("unit_master_id"));
    }
    EXPECT_FALSE(answer.text("extra_reward_id").empty());
    // A draw of ten counts as one multiple draw, not as ten.
    EXPECT_EQ(findDraws(player, "1").integer("multiple"), 1);

    // Material lies in stacks, and only the first of a kind is new.
    std::set<std::string> known;
    // Filled before the next draw, so it holds the kinds of the ten units above as well as the
    // older ones.
    for (const Row& entry : player.rows("unit_book"))
        known.insert(entry.text("unit_master_id"));
    // The second half of insert's result is true only for an id not yet in the set. If a draw
    // brings an unknown kind twice, the first envelope must say new and the second must not.
    for (const Row& envelope : rider.call("gacha/v2", CHIPS).list("envelopes"))
        EXPECT_EQ(envelope.flag("new"), known.insert(envelope.text("unit_master_id")).second);
    EXPECT_EQ(rider.call("gacha/v2", RING).list("envelopes").size(), 1u);
    EXPECT_EQ(rider.call("gacha/v2", TICKET).list("envelopes").size(), 1u);
}

TEST_F(Gachas, ADrawThatIsNotOnOfferOrNotPaidForIsRefusedAndTakesNothing)
{
    // Overwrites only the fields named in row and leaves the rest of the section alone. It changes
    // the stored player, so it is first used after the comparison with before.
    const auto setSections = [this](const char* section, std::string_view row) {
        rider.act([&](server::Call& call) { json_object_update(call.player.row(section), json::parse(row).get()); });
    };
    const std::string before = stateOf(rider);

    // Refers to the request constants above, which outlive the table.
    struct Case {
        const Row& draw;
        std::string_view change;
        int code;
    };
    // A matching price does not rescue a wrong number: 2 draws for 10 gems keep the 5 of a single
    // one, and 11 for 2200 keep the 200 that CHIPS pays for each, yet both are refused. Only the
    // first row, 4 gems instead of 5, has nothing wrong but the price and gets the price's own
    // code.
    const Case wrong[] = {
        { ONE, R"({"hc": 4})", OTHER_PRICE }, { ONE, R"({"id": "99"})", BAD_REQUEST },
        { ONE, R"({"simple_gacha_id": "4"})", BAD_REQUEST },
        { ONE, R"({"acquirement_number": 2, "hc": 10})", BAD_REQUEST },
        { ONE, R"({"acquirement_number": 0, "hc": 0})", BAD_REQUEST },
        { TEN, R"({"acquirement_number": 11})", BAD_REQUEST }, { TEN, R"({"scratch_master_id": "2"})", BAD_REQUEST },
        { CHIPS, R"({"acquirement_number": 11, "sc2": 2200})", BAD_REQUEST },
        { ONE, R"({"id": "6", "simple_gacha_id": "7", "hc": 0})", BAD_REQUEST }, // of the lesson
    };
    for (const auto& [params, change, code] : wrong)
        EXPECT_EQ(draw(params, change), code) << change;
    // One comparison after the whole loop is enough, since anything taken by any of the refusals
    // would still show here.
    EXPECT_EQ(stateOf(rider), before);

    // One gem short of the 5 that ONE costs; below, 599 is one short of the 600 for CHIPS.
    setSections("hard_currency", R"({"hc": 4})");
    EXPECT_EQ(draw(ONE), NOT_ENOUGH_GEMS);
    setSections("user_info", R"({"sc2": 599})");
    EXPECT_EQ(draw(CHIPS), NOT_ENOUGH);

    // Chips need room in the box; gems may be spent beyond its size.
    setSections("hard_currency", R"({"hc": 100})");
    // The chips are filled up again so that the size of the box is the only thing left to refuse
    // the draw.
    setSections("user_info", R"({"sc2": 5000, "max_number_of_units": 5})");
    EXPECT_EQ(draw(CHIPS), BOX_IS_FULL);
    EXPECT_EQ(draw(ONE), 0);

    // But not beyond 1,900, unless the box is larger.
    const int missing = 1900 - static_cast<int>(countUnits());
    rider.act([=](server::Call& call) { give(call, { Good::Unit, missing, "1" }); });
    EXPECT_EQ(draw(ONE), BOX_IS_FULL);
    // The larger size takes the place of the 1900, so the same full box accepts a draw again.
    setSections("user_info", R"({"max_number_of_units": 2000})");
    EXPECT_EQ(draw(ONE), 0);
}

TEST_F(Gachas, WhatAFullStackHasNoRoomForComesByLetter)
{
    // Goes through the lots of every pool, because any stacked kind that still had room would go
    // into the box and send no letter.
    rider.act([](server::Call& call) {
        for (const Row& lot : call.tables.all("gacha_item")) {
            const std::string kind = lot.text("unit_master_id");
            if (isStacked(call.tables, kind))
                give(call, { Good::Unit, 9'999, kind });
        }
    });
    // Taken after the stacks are filled, so that letters from the filling itself are not counted
    // as letters from the draws.
    const size_t letters = rider.look().rows("mail_box").size();
    size_t materials = 0;
    // A draw may bring no material at all, so it is repeated until one does. Each round costs 600
    // chips; should they run out first, the ASSERT ends the test instead of letting the loop spin.
    while (materials == 0) {
        const auto answer = rider.call("gacha/v2", CHIPS);
        ASSERT_EQ(answer.getErrorCode(), 0);
        for (const Row& envelope : answer.list("envelopes"))
            materials += envelope.text("type") == "material";
    }
    // One letter is expected for each material drawn, also when a single draw brings several.
    EXPECT_EQ(rider.look().rows("mail_box").size(), letters + materials);
}

TEST_F(Gachas, AreOfferedByTheirSchedulesLimitsAndTurns)
{
    EXPECT_EQ(draw(WELCOME), 0);
    EXPECT_EQ(draw(WELCOME), NOT_OFFERED) << "it can be drawn once";

    // Created before the clock moves, so the three days pass for this rider too. It has never
    // drawn the welcome, which leaves time as the only ground for the refusal.
    const Rider late(server);
    server.game.advanceTime(72 * HOUR);
    EXPECT_EQ(late.call("gacha/v2", WELCOME).getErrorCode(), NOT_OFFERED) << "the welcome is over";

    // The loop moves on with each draw of ten, and each step has its own price.
    const auto ring = [this](int gacha, int detail, int price) {
        return draw(TEN,
            json::dump(json::object({ { "id", std::to_string(gacha) }, { "hc", price }, { "scratch_master_id", "" },
                { "combination_gacha_id", std::to_string(detail) } })));
    };
    // The loop stands at 7 and goes 7, 8, 9 and back to 7. A step is refused both before its turn
    // and after it.
    EXPECT_EQ(ring(8, 3, 30), NOT_OFFERED);
    EXPECT_EQ(ring(7, 2, 40), 0);
    EXPECT_EQ(ring(7, 2, 40), NOT_OFFERED);
    EXPECT_EQ(ring(8, 3, 30), 0);
    EXPECT_EQ(ring(9, 4, 30), 0);
    EXPECT_EQ(ring(7, 2, 40), 0);

    // The first draws are cheaper.
    const auto parade = [this](int price) {
        return draw(ONE, fmt::format(R"({{"id": "10", "simple_gacha_id": "8", "hc": {}}})", price));
    };
    // The first draw costs 1, the second 3 and the third 5. Asking for 5 at once is refused and
    // does not use up the cheap first draw, as the next line shows.
    EXPECT_EQ(parade(5), OTHER_PRICE);
    EXPECT_EQ(parade(1), 0);
    EXPECT_EQ(parade(3), 0);
    EXPECT_EQ(parade(5), 0);
}

TEST_F(Gachas, AreClosedWhileTheMaintenanceFileNamesThem)
{
    const support::TempFolder folder;
    folder.write("maintenance/maintenance.json",
        R"({"feature": [{"type": "gacha", "master_id": "1"}, {"type": "gacha", "master_id": "6"}]})");
    // The file names gachas 1 and 6 but not 2, so ONE is closed while CHIPS stays open.
    server.serveFolder(folder.path());
    EXPECT_EQ(draw(ONE), UNDER_MAINTENANCE);
    EXPECT_EQ(draw(CHIPS), 0);

    // The lesson draws from gacha 6 through a different call, and the closure has to hold there as
    // well.
    const Row lesson = drawOf(R"({"current_tutorial_progress": 3, "gacha_id": "6", "simple_gacha_id": "7"})");
    EXPECT_EQ(Rider(server, "recruiter").call("tutorial/progress", lesson).getErrorCode(), UNDER_MAINTENANCE);
}

TEST_F(Gachas, TheLessonGivesOneDrawOnTheHouse)
{
    const Rider pupil(server, "recruiter");
    const Row lesson = drawOf(R"({"current_tutorial_progress": 3, "gacha_id": "6", "simple_gacha_id": "7"})");
    const size_t units = pupil.look().rows("unit_box").size();
    // The pupil may not choose another gacha for the free draw, and the refusal leaves the lesson
    // still to be had.
    EXPECT_EQ(pupil.call("tutorial/progress", with(lesson, R"({"gacha_id": "1"})")).getErrorCode(), BAD_REQUEST);
    EXPECT_EQ(pupil.call("tutorial/progress", lesson).list("envelopes").size(), 1u);
    // Sent a second time as if the answer had been lost. It must neither add a second unit nor
    // move the progress beyond 4, which the next two lines check.
    pupil.call("tutorial/progress", lesson);
    EXPECT_EQ(pupil.look().rows("unit_box").size(), units + 1);
    EXPECT_EQ(pupil.look().info().integer("tutorial_progress"), 4);
}

TEST_F(Gachas, EveryScratchOpensACellAndAPrizeIsNeverGivenTwice)
{
    // Reads the card anew on each call, since every scratch and draw changes it.
    const auto card = [this] { return rider.look().find("scratch", "scratch_master_id", "1"); };
    const auto scratch = [this](int index) {
        return rider.call(
            "scratch/open", json::object({ { "scratch_master_id", "1" }, { "scratch_card_index", index } }));
    };
    EXPECT_EQ(scratch(0).getErrorCode(), BAD_REQUEST) << "there is no card yet";
    ASSERT_EQ(draw(TEN), 0);
    EXPECT_EQ(card().integer("rest_scratch_count"), 1);
    EXPECT_EQ(card().list("scratch_card").size(), 9u);
    // A card has nine cells, so the indexes run from 0 to 8; 9 and -1 lie just outside.
    EXPECT_EQ(scratch(9).getErrorCode(), BAD_REQUEST);
    EXPECT_EQ(scratch(-1).getErrorCode(), BAD_REQUEST);

    // One draw of ten brings a single scratch, so more are put in by hand: enough for all nine
    // cells, with some left over to count.
    rider.act([](server::Call& call) {
        call.player.find("scratch", "scratch_master_id", "1").set("rest_scratch_count", 20);
    });
    std::multiset<std::string> prizes;
    int scratches = 0;
    // The winners may lie anywhere, so cells are opened in order until the card reports a reset,
    // after nine at the latest.
    for (int index = 0; index < 9 && card().integer("scratch_card_reset") == 0; ++index) {
        const Row result = scratch(index).list("scratch_result").at(0).object("data");
        EXPECT_EQ(result.integer("index"), index);
        prizes.insert(result.text("scratch_item_master_id"));
        // The counter goes up within the check: after the first cell 19 scratches must be left,
        // after the second 18.
        EXPECT_EQ(card().integer("rest_scratch_count"), 20 - ++scratches);
        // Opening the same cell again is tried only while the card is the same one. After a reset
        // that index would be a covered cell, and opening it would cost a scratch.
        if (card().integer("scratch_card_reset") == 0) {
            const std::string before = json::dump(rider.look().sections.get());
            EXPECT_TRUE(json_equal(scratch(index).list("scratch_result").at(0).object("data"), result));
            EXPECT_EQ(json::dump(rider.look().sections.get()), before) << "an open cell costs nothing";
        }
    }

    // With the last winner the card is covered again, and luck has begun: a draw of ten brings two scratches.
    for (const char* winner : { "1", "2", "3" })
        EXPECT_EQ(prizes.count(winner), 1u);
    // The value tells how the card ended: 2 if all nine cells had been opened, 1 if the last
    // winner came up earlier.
    EXPECT_EQ(card().integer("scratch_card_reset"), scratches == 9 ? 2 : 1);
    for (const Row& cell : card().list("scratch_card"))
        EXPECT_EQ(cell.text("scratch_item_master_id"), "");
    ASSERT_EQ(draw(TEN), 0);
    // If all nine cells were needed, 20 - 9 + 2 leaves 13. The scratches left from the old card
    // stay valid for the new one.
    EXPECT_EQ(card().integer("rest_scratch_count"), 20 - scratches + 2);
    // The first cell opened on the new card clears the reset mark.
    EXPECT_EQ(scratch(0).getErrorCode(), 0);
    EXPECT_EQ(card().integer("scratch_card_reset"), 0);

    EXPECT_TRUE(card().flag("is_chance_time"));
    server.game.advanceTime(HOUR);
    // The flag is read after a fresh user_data call, an hour after it was seen set.
    rider.call("user_data");
    EXPECT_FALSE(card().flag("is_chance_time"));
}

TEST_F(Gachas, RingsBuyWhatTheShopHasForThisPlayer)
{
    const auto exchange = [this](const char* item, int price) {
        return rider.call("ring_shop", json::object({ { "shop_id", "1" }, { "item_id", item }, { "ring", price } }))
            .getErrorCode();
    };
    rider.act([](server::Call& call) { give(call, { Good::Ring, 500 }); });
    const int rings = rider.count(Good::Ring);
    const int buns = rider.count(Good::Unit, "39");
    // The price is checked before anything is taken: the rings are compared with their first count
    // only after the purchase that succeeds.
    EXPECT_EQ(exchange("1", 4), OTHER_PRICE);
    EXPECT_EQ(exchange("7", 5), NOT_OFFERED);
    EXPECT_EQ(exchange("1", 5), 0);
    EXPECT_EQ(rider.count(Good::Ring), rings - 5);
    EXPECT_EQ(rider.count(Good::Unit, "39"), buns + 3);

    // Gold tickets ask for a mission, and there are three of them.
    const auto achieve = [this] {
        rider.act(
            [](server::Call& call) { call.player.open("quest_book", "b", "20003").set("c", json::array({ "7" })); });
    };
    // The veteran may have this mission behind him, so its entry is removed to make the first
    // attempt fail for certain.
    rider.act([](server::Call& call) { call.player.remove("quest_book", "b", "20003"); });
    EXPECT_EQ(exchange("2", 40), BAD_REQUEST);
    achieve();
    for (int bought = 0; bought < 3; ++bought)
        EXPECT_EQ(exchange("2", 40), 0);
    // Three tickets cost 120 of at least 600 rings, so it is the limit of three that refuses the
    // fourth and not the price.
    EXPECT_EQ(exchange("2", 40), NOT_OFFERED);

    // Item 1 can still be bought after the earlier purchase, so with no rings left the refusal is
    // about the rings alone.
    rider.act([](server::Call& call) { take(call, { Good::Ring, countHeld(call, Good::Ring) }); });
    EXPECT_EQ(exchange("1", 5), NOT_ENOUGH);
}

TEST_F(Gachas, TheRatesShownAreTheRatesDrawn)
{
    constexpr int ROUNDS = 40, DRAWS = 100;
    support::Masters::loadSample();
    // A fixed seed makes the draws the same in every run, so a check within the limits below does
    // not fail by chance now and then.
    server.game.seed(11);
    for (const char* pool : { "1", "2", "3", "4", "5" }) {
        // Adds up the percentages the device would show, as fractions of 1. They are summed
        // because the same thing may be listed in more than one group.
        std::map<std::string, double> shown;
        const auto provisions = korvan::GachaProvisionItemReducer::build(pool);
        for (const auto* items : { &provisions.units, &provisions.artifacts })
            for (const auto& [count, groups] : *items)
                for (const auto& [group, things] : groups)
                    for (const auto& thing : things)
                        shown[thing.id] += std::stod(thing.rateText) / 100;

        std::map<std::string, int> drawn;
        rider.act([&](server::Call& call) {
            for (int round = 0; round < ROUNDS; ++round) {
                // The boxes are emptied before each round, or thousands of draws would pile up in
                // them.
                for (const char* box : { "unit_box", "artifact_box" })
                    call.player.sections.set(box, json::array());
                for (const Row& envelope :
                    Row(json::object({ { "all", drawFrom(call, { { pool, DRAWS } }) } })).list("all")) {
                    // An envelope without an artifact finds no row here, and its unit is counted
                    // instead.
                    const Row artifact = call.player.find("artifact_box", "id", envelope.text("artifact_id"));
                    ++drawn[artifact ? artifact.text("artifact_master_id") : envelope.text("unit_master_id")];
                }
            }
        });

        // Compared before the loop below, because drawn[id] adds an entry for an id that was never
        // drawn.
        EXPECT_EQ(drawn.size(), shown.size()) << pool;
        for (const auto& [id, share] : shown) {
            const double expected = ROUNDS * DRAWS * share;
            // Allows four standard deviations and one more. A share of 0.05 expects 200 of 4000
            // draws with a deviation of about 13.8, so anything within about 56 of 200 passes.
            EXPECT_NEAR(drawn[id], expected, 4 * std::sqrt(expected * (1 - share)) + 1) << pool << ": " << id;
        }
    }
}

TEST_F(Gachas, APoolWithNoChanceOfAnythingIsRefused)
{
    // The rates are set to zero in this server's own tables, so that no lot can be picked. The
    // refusal is caught inside act and does not reach the rider.
    rider.act([](server::Call& call) {
        for (const Row& lot : call.tables.all("gacha_item"))
            lot.set("rate", 0);
        EXPECT_THROW(drawFrom(call, { { "1", 1 } }), server::Refusal);
    });
}

TEST(GachaOffers, AreTheSameOnTheDeviceAndOnTheServer)
{
    support::LocalServer server;
    support::Device device;
    support::Masters::loadSample();
    support::signUp();
    // Takes the id the device got by signing up, so that both sides speak of the same player.
    // Signing up has to come first.
    const Rider rider = Rider::withId(server, korvan::UserData::getInstance()->getID());
    rider.act([](server::Call& call) { give(call, { Good::Hc, 1000 }); });

    // Brings the device up to date through user_data, lists its offers in the order shown, and
    // checks that none of them is one the server would refuse. The reverse is not asked, since the
    // device may leave out an offer on purpose.
    const auto listOffers = [&] {
        support::call("user_data");
        korvan::Time::getInstance()->notifyUpdate();
        std::string onDevice, onServer;
        for (const auto& gacha : korvan::GachaUtil::getSortedGachaList("", korvan::Time::now()))
            onDevice += gacha->getID() + " ";
        rider.act([&](server::Call& call) {
            for (const auto& gacha : korvan::Gacha2::getAll()) {
                if (!isOffered(call, call.tables.find("gacha2", gacha->getID())))
                    EXPECT_EQ((" " + onDevice).find(" " + gacha->getID() + " "), std::string::npos) << gacha->getID();
            }
        });
        return onDevice;
    };
    const auto draw = [&](const Row& params, std::string_view change) {
        EXPECT_EQ(rider.call("gacha/v2", with(params, change)).getErrorCode(), 0) << change;
    };

    EXPECT_EQ(listOffers(), "10 1 2 3 14 13 4 12 7 ") << "11 makes way for 10, and each loop shows one step";
    draw(WELCOME, "{}");
    draw(TEN, "{}");
    draw(TEN, R"({"id": "7", "hc": 40, "combination_gacha_id": "2", "scratch_master_id": ""})");
    // The welcome, 4, is gone after its one draw, and the loop has moved from 7 to 8.
    EXPECT_EQ(listOffers(), "10 1 2 3 14 13 12 8 ");
    // Of the two draws of ten only the first was made on gacha 1 with its scratch card, so the
    // device counts one.
    EXPECT_EQ(korvan::ScratchLotteryCount::get("1")->getMultipleCount(), 1);
    server.game.advanceTime(72 * HOUR);
    // Three days alone do not move the loop on; only a draw does.
    EXPECT_EQ(listOffers(), "10 1 2 3 14 13 12 8 ");
}
