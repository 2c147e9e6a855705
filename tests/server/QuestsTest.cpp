/*
 * Checks the whole course of a ride, from "quest/start" over continues to "quest/end", with what
 * it costs and pays. startOf and endOf build the two requests and ride sends both, while rider.act
 * changes the player's state directly to set a scene. What a ride may pay is settled in the answer
 * to its start, so the tests compare the end with that answer and not with what the end claims.
 * Many also compare stateOf before and after, to show that a refused or repeated request left no
 * trace.
 */
#include "server/game/goods/Units.h"
#include "server/game/quests/Run.h"
#include "tests/server/Riding.h"
#include "tests/support/Device.h"
#include "tests/support/GameCalls.h"

#include <fmt/format.h>

namespace {

using namespace riding;
using testing::AllOf;
using testing::Contains;
using testing::ElementsAre;
using testing::Not;

class Quests : public testing::Test {
protected:
    // Runs after the server and the rider have been made, so the draws that follow are the same
    // each time.
    Quests() { server.game.seed(1); }

    support::LocalServer server;
    Rider rider{ server };
};

// Picks the books an answer reports as "not_played", in the order of the answer. A quest that was
// just ridden comes back with another status and is left out.
std::vector<std::string> newBooksIn(const Row& answer)
{
    std::vector<std::string> ids;
    for (const Row& entry : answer.list("quest_book")) {
        if (entry.text("data.a") == "not_played")
            ids.push_back(entry.text("data.b"));
    }
    return ids;
}

}

TEST_F(Quests, AWinIsPaidOnceAndFromTheServersOwnRecord)
{
    const Row start = startOf("10102", R"({"stamina": 3, "deck_id": "deck1"})");
    const auto started = rider.call("quest/start", start);
    ASSERT_EQ(started.list("enemy_list").size(), 2u);
    EXPECT_EQ(rider.count(Good::Stamina), 17);
    EXPECT_EQ(statusOf(rider, "10102"), "played");

    // Every claim here is inflated or repeated. The end may choose among what the start announced,
    // so box 1 counts once, 7 and -1 name no box, and mission "1" counts once. The amounts it
    // sends are ignored.
    const Row end = endOf(rider, start, R"({
        "enemy_list": [{"enemy_master_id": "1", "sc1": 999999}], "clear_hc": 500,
        "treasure_box_list": [{"hc": 99}, {"hc": 99}], "gained_treasure_box_list": [1, 1, 7, -1],
        "cleared_mission_list": ["1", "1", "7"]})");
    const auto ended = rider.call("quest/end", end);
    const int missionSc1 = 300;
    // Box 1 is the only claimed box that exists, and its worth is read from the answer to the
    // start.
    const int boxSc1 = started.list("treasure_box_list").at(1).integer("sc1");
    EXPECT_EQ(rider.count(Good::Sc1), 5000 + sumOf(started.list("enemy_list"), "sc1") + boxSc1 + missionSc1);
    // The rider began with 50 gems, and the first clear adds one. Neither the 500 nor the 99s
    // arrive.
    EXPECT_EQ(rider.count(Good::Hc), 51);
    EXPECT_EQ(server::findUnit(rider.look(), "1").integer("d"), sumOf(started.list("enemy_list"), "unit_experience"));
    EXPECT_THAT(server::findBook(rider.look(), "10102").texts("c"), ElementsAre("1"));
    EXPECT_THAT(newBooksIn(ended), AllOf(Contains("10103"), Not(Contains("10201"))));

    const std::string paid = stateOf(rider);
    // The same end sent again gets the same answer and pays nothing, so a game may repeat it when
    // an answer is lost.
    EXPECT_TRUE(json_equal(rider.call("quest/end", end), ended));
    EXPECT_EQ(stateOf(rider), paid);

    const int sc1 = rider.count(Good::Sc1);
    // A new run of the same quest pays for its enemies again, but neither the mission nor the
    // first clear.
    const Row again = startOf("10102");
    const auto restarted = rider.call("quest/start", again);
    rider.call("quest/end", endOf(rider, again, R"({"cleared_mission_list": ["1"]})"));
    EXPECT_EQ(rider.count(Good::Sc1), sc1 + sumOf(restarted.list("enemy_list"), "sc1"));
    EXPECT_EQ(rider.count(Good::Hc), 51) << "a first clear comes once";
}

TEST_F(Quests, AnEndTellsHowFarTheMissionsAre)
{
    const auto ended = ride(rider, startOf("10102"));
    std::map<std::string, int> counts;
    for (const Row& mission : ended.list("home_order"))
        counts[mission.text("data.home_order_master_id")] = mission.integer("data.count");
    // One ride makes two, since a new rider already counts one quest as cleared.
    EXPECT_EQ(counts["203"], 2) << "quests cleared";
}

TEST_F(Quests, OfTwoPassesTheNewerRaisesTheExperienceThoughItEndsFirst)
{
    constexpr int DAY = 24 * 60 * 60;
    constexpr int SEASON_PASS_PERCENT = 150;
    rider.act([](server::Call& call) {
        const auto hold = [&](const char* label, int startsIn, int endsIn) {
            const Row pass = call.player.open("monthly_ticket", "amenity_label", label);
            pass.set("ticket_start_datetime", call.now + startsIn);
            pass.set("ticket_end_datetime", call.now + endsIn);
        };
        // Both passes are valid now. The season pass began a day later but ends 11 days sooner, so
        // choosing by the end would pick the wrong one.
        hold("night_pass", -2 * DAY, 40 * DAY);
        hold("season_pass", -DAY, 29 * DAY);
    });
    const Row start = startOf("10102");
    const auto started = rider.call("quest/start", start);
    rider.call("quest/end", endOf(rider, start));
    // Multiplied before it is divided, because 150 / 100 alone would be 1 in integers.
    EXPECT_EQ(server::findUnit(rider.look(), "1").integer("d"),
        sumOf(started.list("enemy_list"), "unit_experience") * SEASON_PASS_PERCENT / 100);
}

TEST_F(Quests, WhatWasAnnouncedToDropIsWhatTheEndLists)
{
    const Rider veteran(server, "veteran");
    std::map<std::string, int> dropped;
    for (int round = 0; round < 12; ++round) {
        const Row start = startOf("10201");
        // A multiset, since the same unit may drop twice in a run and both have to be listed.
        std::multiset<std::string> announced;
        for (const Row& enemy : veteran.call("quest/start", start).list("enemy_list")) {
            if (enemy.has("drop_unit"))
                announced.insert(enemy.text("drop_unit.g"));
        }
        const auto ended = veteran.call("quest/end", endOf(veteran, start));
        std::multiset<std::string> listed;
        // Units are listed by their own id and have to be looked up among those the rider now
        // holds. Materials name their kind directly.
        for (const Row& unit : ended.list("drop_unit_list"))
            listed.insert(server::findUnit(veteran.look(), unit.text("id")).text("g"));
        for (const Row& material : ended.list("drop_material_list"))
            listed.insert(material.text("unit_master_id"));
        EXPECT_EQ(listed, announced);
        for (const char* list : { "drop_unit_list", "drop_material_list" })
            dropped[list] += int(ended.list(list).size());
    }
    // Without a drop of each kind in the 12 rounds, the comparison above would have proved little.
    EXPECT_GT(dropped["drop_unit_list"], 0);
    EXPECT_GT(dropped["drop_material_list"], 0);
}

TEST_F(Quests, TheStoryOpensQuestByQuestUpToItsSecretEnd)
{
    rider.call("user_data");
    EXPECT_EQ(statusOf(rider, "20001"), "not_played");
    for (const char* locked : { "10103", "70001", "800403", "801803" })
        EXPECT_EQ(statusOf(rider, locked), "") << locked;

    // These quests are not ridden even when they open.
    const std::set<std::string> ASIDE = { "20002", "70001", "800403", "800501" };
    std::vector<std::string> ridden = { "10102" };
    // The list grows while it is walked, so it goes by index: push_back may move the elements and
    // would break an iterator.
    for (size_t at = 0; at < ridden.size(); ++at) {
        // A day between rides brings the stamina back, and the larger limit keeps won units from
        // blocking a start.
        server.game.advanceTime(24 * 3600);
        rider.act([](server::Call& call) { call.player.info().set("max_number_of_units", 500); });
        for (const std::string& id : newBooksIn(ride(rider, startOf(ridden[at])))) {
            if (!ASIDE.contains(id))
                ridden.push_back(id);
        }
    }
    EXPECT_THAT(ridden, testing::IsSupersetOf({ "10604", "20605", "30605", "40605", "801804", "120202", "160102" }));
    EXPECT_EQ(statusOf(rider, "70001"), "not_played");
    EXPECT_EQ(statusOf(rider, "800403"), "not_played");
    EXPECT_TRUE(rider.look().find("unit_book", "unit_master_id", "23")) << "the first chapter's reward";
    EXPECT_TRUE(rider.look().find("bike_skin_book", "bike_skin_master_id", "4"));
    EXPECT_EQ(rider.count(Good::Kioku), 7);
}

TEST_F(Quests, ALossPaysNothingClosesTheRunAndOpensWhatItTriggers)
{
    rider.act([](server::Call& call) { server::openQuest(call, "20406"); });
    const Row start = startOf("20406");
    // The loss claims a box as well, which must not be paid.
    const auto lost = ride(rider, start, R"({"result_type": "lose", "gained_treasure_box_list": [0]})");
    EXPECT_THAT(newBooksIn(lost), ElementsAre("20407"));

    // The run was closed by the loss, so a winning end for it neither clears the quest nor pays.
    rider.call("quest/end", endOf(rider, start));
    EXPECT_EQ(statusOf(rider, "20406"), "played");
    EXPECT_EQ(rider.count(Good::Sc1), 5000);
}

TEST_F(Quests, ARefusedStartChangesNothing)
{
    using Trouble = void (*)(server::Call&);
    const struct {
        const char* questId;
        const char* params;
        int code;
        // Cases that need nothing special leave this out and get a step that does nothing.
        Trouble trouble = [](server::Call&) {};
    } CASES[] = {
        { "10103", "{}", 10380103 },
        { "nothing", "{}", 10100102 },
        { "20006", R"({"difficulty": 2})", 10380103 },
        { "20007", R"({"difficulty": 3})", 10380103 },
        { "20001", R"({"stamina": 10})", 10380102 }, // a campaign halves it
        { "10102", R"({"deck_id": "deck99"})", 10100102 },
        { "10102", R"({"deck_id": "deck2"})", 10380101, [](server::Call& call) { take(call, { Good::Stamina, 18 }); } },
        { "10102", "{}", 10100207, [](server::Call& call) { give(call, { Good::Unit, 46, "26" }); } },
        { "10102", "{}", 10380104, [](server::Call& call) { server::findUnit(call.player, "1").set("g", "16"); } },
        { "410101", "{}", 10100211 },
    };
    for (const auto& [questId, params, code, trouble] : CASES) {
        // The clock belongs to the server that all cases share, so the case that moves it has to
        // stay the last.
        if (code == 10100211)
            server.game.setTime(1500000000);
        // Each case gets its own rider, so the trouble of one doesn't reach the next. The state is
        // noted after the trouble and before the start. Taking 18 of 20 stamina, for instance,
        // leaves 2 where the quest costs 3.
        const Rider other(server);
        other.act(trouble);
        const std::string before = stateOf(other);
        EXPECT_EQ(other.call("quest/start", startOf(questId, params)).getErrorCode(), code) << questId << params;
        EXPECT_EQ(stateOf(other), before) << questId << params;
    }
}

// The game may end between the answer and the moment at which it saves the run.
TEST_F(Quests, ARunThatItsDeviceHasLostCostsNothing)
{
    const int price = 3;
    const int full = rider.count(Good::Stamina);
    const Row start = startOf("10102");
    rider.call("quest/start", start);
    EXPECT_EQ(rider.count(Good::Stamina), full - price);
    // Asking for the user's data while a run is open gives its price back. The second time shows
    // that it comes back once and not at each request.
    for (int time = 0; time < 2; ++time) {
        rider.call("user_data");
        EXPECT_EQ(rider.count(Good::Stamina), full);
    }

    const auto loss = R"({"result_type": "lose"})"; // a win may fill the stamina
    // The end is still accepted after the price went back, and it charges the 3 again.
    rider.call("quest/end", endOf(rider, start, loss));
    EXPECT_EQ(rider.count(Good::Stamina), full - price) << "it was an update on the way, and the run went on";

    rider.call("quest/start", startOf("10102"));
    // This start replaces the open run, whose price is returned. What stays paid is 3 for the loss
    // and 3 for this run.
    rider.call("quest/start", startOf("10101"));
    EXPECT_EQ(rider.count(Good::Stamina), full - 2 * price) << "the first one never came to its end";
}

TEST_F(Quests, AMemoryPaysItsOwnMissions)
{
    const Rider veteran(server, "veteran");
    const int chips = veteran.count(Good::Sc2);
    // The section makes this a memory of the quest, which has missions of its own: "2" pays 20
    // chips and "4" is passed over.
    ride(veteran, startOf("10604", R"({"section_id": "1011", "stamina": 5})"),
        R"({"cleared_mission_list": ["2", "4"]})");
    EXPECT_EQ(veteran.count(Good::Sc2), chips + 20);
    const auto missions = server::findBook(veteran.look(), "10604").texts("c");
    EXPECT_THAT(missions, testing::Contains("2"));
    EXPECT_THAT(missions, testing::Not(testing::Contains("4"))) << "the quest's own";
}

TEST_F(Quests, AMemoryIsClearedApartFromItsQuest)
{
    rider.act([](server::Call& call) { server::openQuest(call, "10604"); });
    const auto hasWon = [&](const char* unit) { return bool(rider.look().find("unit_book", "unit_master_id", unit)); };
    const int gems = rider.count(Good::Hc);
    // The first round pays a gem for clearing the memory and the second adds none. The quest
    // itself stays "not_played" both times and opens nothing.
    for (const char* round : { "first", "second" }) {
        const auto remembered = ride(rider, startOf("10604", R"({"section_id": "1011"})"));
        EXPECT_THAT(newBooksIn(remembered), Not(Contains("20101"))) << round;
        EXPECT_EQ(statusOf(rider, "10604"), "not_played") << round;
        EXPECT_EQ(rider.count(Good::Hc), gems + 1) << round;
    }
    EXPECT_TRUE(hasWon("39"));
    EXPECT_FALSE(hasWon("23"));

    // Now the quest is ridden for itself. It opens the next one and pays its own unit and its own
    // first gem.
    EXPECT_THAT(newBooksIn(ride(rider, startOf("10604"))), Contains("20101"));
    EXPECT_TRUE(hasWon("23"));
    EXPECT_EQ(rider.count(Good::Hc), gems + 2);
}

// Such a book has no status of its own for the memory.
TEST_F(Quests, WhatWasClearedBeforeMemoriesWereApartIsClearedAmongThemToo)
{
    // Sets the status of the quest alone, as the book of an older player would have it.
    rider.act([](server::Call& call) { server::openQuest(call, "10604").set(server::book::STATUS, "cleared"); });
    const int gems = rider.count(Good::Hc);
    ride(rider, startOf("10604", R"({"section_id": "1011"})"));
    EXPECT_EQ(rider.count(Good::Hc), gems);
    EXPECT_EQ(server::findBook(rider.look(), "10604").text(server::book::MEMORY_STATUS), "cleared");
}

TEST_F(Quests, AMissionCountsWhenItWasOpenAtTheStart)
{
    constexpr int HOUR = 3600;
    const char* everyFourthHour = "400001"; // from noon, when a test begins
    // Changes the tables of this test's server, so the mission is open from 12:00 and again from
    // 16:00.
    rider.act([&](server::Call& call) { call.tables.find("quest_mission", "1").set("schedule_id", everyFourthHour); });
    const auto rideOverAnHour = [&] {
        const Row start = startOf("10102");
        rider.call("quest/start", start);
        server.game.advanceTime(HOUR);
        rider.call("quest/end", endOf(rider, start, R"({"cleared_mission_list": ["1"]})"));
        return server::findBook(rider.look(), "10102").texts("c");
    };
    // It is 15:00 now. The first ride lasts from 15:00 to 16:00 and finds the mission closed at
    // its start, though it is open at the end. The second starts at 16:00 and counts.
    server.game.advanceTime(3 * HOUR);
    EXPECT_THAT(rideOverAnHour(), ElementsAre());
    EXPECT_THAT(rideOverAnHour(), ElementsAre("1"));
}

TEST_F(Quests, AnEndNeedsItsOwnRunAndSignature)
{
    // Two requests for the same quest are still two different runs.
    const Row replaced = startOf("10102");
    const Row start = startOf("10102");
    EXPECT_EQ(rider.call("quest/end", endOf(rider, start)).getErrorCode(), 10390101);
    rider.call("quest/start", replaced);
    // The second start takes the place of the first, so an end for the first no longer finds its
    // run.
    rider.call("quest/start", start);

    const std::string before = stateOf(rider);
    // In turn: a run that was replaced, another quest than the one started, a wrong signature and
    // an unknown result. None of them may close the open run or pay.
    const std::pair<Row, int> CASES[] = {
        { endOf(rider, replaced), 10390101 },
        { endOf(rider, start, R"({"quest_id": "10101"})"), 10390101 },
        { endOf(rider, start, R"({"quest_reward_signature": "guessed"})"), 10390102 },
        { endOf(rider, start, R"({"result_type": "retry"})"), 10100102 },
    };
    for (const auto& [end, code] : CASES)
        EXPECT_EQ(rider.call("quest/end", end).getErrorCode(), code) << json::dump(end.get());
    EXPECT_EQ(stateOf(rider), before);
}

TEST_F(Quests, TheTutorialStartsWithoutBookOrSessionAndEndsWithOne)
{
    // This start names neither a deck nor a session, while the end below carries what startOf
    // fills in. Both must pass, though no book was opened for the quest.
    EXPECT_EQ(rider.call("quest/start", json::parse(R"({"quest_id": "999", "stamina": 0})")).getErrorCode(), 0);
    EXPECT_EQ(rider.call("quest/end", endOf(rider, startOf("999"))).getErrorCode(), 0);
}

TEST_F(Quests, DifficultiesOpenInTurnAndALimitRunsOut)
{
    const Rider veteran(server, "veteran");
    // Riding 1 again after 2 must not lower what was reached, or 3 would be refused. The doubled
    // braces are fmt's way to write a single one.
    for (int difficulty : { 1, 2, 1, 3 })
        ride(veteran, startOf("20006", fmt::format(R"({{"difficulty": {}}})", difficulty)));
    EXPECT_EQ(veteran.look().row("quest_difficulty_achievement").integer("cleared_difficulty"), 3);

    ride(veteran, startOf("20002"), R"({"result_type": "lose"})");
    for (int clears = 0; clears < 3; ++clears)
        ride(veteran, startOf("20002"));
    // Three clears use up the limit, and the refusal has the same code as a quest that isn't open.
    EXPECT_EQ(veteran.call("quest/start", startOf("20002")).getErrorCode(), 10380103);
}

TEST_F(Quests, AContinueCostsOneGemOnce)
{
    EXPECT_EQ(rider.call("quest/retry_count").integer("retry_count"), 0);
    const Row start = startOf("10102");
    rider.call("quest/start", start);
    // Leaves 2 gems, enough for two continues and not for a third.
    rider.act([](server::Call& call) { take(call, { Good::Hc, 48 }); });

    // The count has to rise, but by how much doesn't matter: going from 1 to 4 costs one gem. The
    // same or a lower count is refused without a charge, and 5 fails for want of gems and leaves 4
    // stored.
    const struct {
        int count, code, gemsLeft, stored;
    } STEPS[] = { { 1, 0, 1, 1 }, { 1, 10400101, 1, 1 }, { 4, 0, 0, 4 }, { 2, 10400101, 0, 4 }, { 5, 10200102, 0, 4 } };
    for (const auto& [count, code, gemsLeft, stored] : STEPS) {
        const Row retry = endOf(rider, start, fmt::format(R"({{"retry_count": {}}})", count));
        EXPECT_EQ(rider.call("quest/retry", retry).getErrorCode(), code) << count;
        EXPECT_EQ(rider.count(Good::Hc), gemsLeft) << count;
        EXPECT_EQ(rider.call("quest/retry_count").integer("retry_count"), stored) << count;
    }

    const Row ranking = startOf("410101");
    rider.call("quest/start", ranking);
    // The rider has no gems left, yet the code is not the one for a shortage: this quest allows no
    // continue, and that is checked first.
    EXPECT_EQ(rider.call("quest/retry", endOf(rider, ranking, R"({"retry_count": 1})")).getErrorCode(), 10100102);
}

TEST_F(Quests, TheSameSeedDrawsTheSameRun)
{
    auto draw = [&](uint32_t seed) {
        // Seeded before the rider is made, so whatever its making may draw is the same for equal
        // seeds too.
        server.game.seed(seed);
        const auto started = Rider(server).call("quest/start", startOf("20001"));
        return json::dump(started.value("enemy_list")) + json::dump(started.value("treasure_box_list"));
    };
    EXPECT_EQ(draw(7), draw(7));
    EXPECT_NE(draw(7), draw(8));
}

TEST_F(Quests, ASupporterBringsATipAndMoreForAFriend)
{
    const Rider veteran(server, "veteran");
    // The friend brings 10 chips, another rider 5, and an unknown id nothing, without the ride
    // being refused.
    for (auto [supporterId, tip] : { std::pair("90003", 10), { "90004", 5 }, { "nobody", 0 } }) {
        const int before = veteran.count(Good::Sc2);
        ride(veteran, startOf("10101", fmt::format(R"({{"supporter_id": "{}"}})", supporterId)));
        EXPECT_EQ(veteran.count(Good::Sc2), before + tip) << supporterId;
    }
}

TEST(QuestStart, IsChargedOnceWhenRepeatedOrWhenItsAnswerWasLost)
{
    support::LocalServer server;
    support::Device device;
    support::signUp();
    // Looks at the player that signUp has just made, who is the first on this server, instead of
    // making another.
    const Rider rider = Rider::withId(server, std::to_string(server::Players::FIRST_ID));
    auto send = [](const Row& start) { return support::call("quest/start", json::dump(start.get()))->isSuccess(); };

    // The server carries out the first start, but the game never hears of it and takes it as
    // failed.
    server.script("quest/start", support::fault::lostAnswer(), 1);
    EXPECT_FALSE(send(startOf("10102")));
    const Row second = startOf("10102", R"({"supporter_id": "90003"})");
    EXPECT_TRUE(send(second));
    // The first start costs nothing in the end because the second replaced it, and sending the
    // second twice charges once: 20 - 3 is 17.
    EXPECT_TRUE(send(second));
    EXPECT_EQ(rider.count(Good::Stamina), 17);
    EXPECT_EQ(server::Run::findOpen(rider.look()).text("supporter_id"), "90003");

    // Once a run has ended its price is kept, so the next start takes another 3.
    EXPECT_TRUE(support::call("quest/end", json::dump(endOf(rider, second).get()))->isSuccess());
    EXPECT_TRUE(send(startOf("10102")));
    EXPECT_EQ(rider.count(Good::Stamina), 14);
}
