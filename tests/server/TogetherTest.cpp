/*
 * Plays quests that a host starts for several players, and a raid that several players fight. The
 * host's start names the guests, and each member then sends an end of its own that names the
 * others and carries the qsid of that start. The tests check who pays, who is paid and how often,
 * and that the guests' own runs and plays are left alone. Most use the fixture's three riders on
 * one server; one goes through the game's own calls, to lose an answer on the way.
 */
#include "server/game/goods/Units.h"
#include "server/game/quests/Run.h"
#include "tests/server/Riding.h"
#include "tests/support/Device.h"
#include "tests/support/GameCalls.h"
#include "tests/support/putRaid.h"

#include <fmt/format.h>

namespace {

using namespace riding;
using testing::ElementsAre;

class Together : public testing::Test {
protected:
    Row startWith(const std::string& questId, std::vector<std::string> guestIds) const
    {
        const Row start = startOf(questId, R"({"difficulty": -1})");
        start.set("guest_user_ids", guestIds);
        return start;
    }

    Rider::Answer finish(const Rider& rider, const Row& start, std::vector<std::string> otherIds) const
    {
        // Built for the rider who sends it, since the signature comes from that player's info. The
        // start is the one the host has sent.
        const Row end = endOf(rider, start);
        end.set("other_user_ids", otherIds);
        return rider.call("multi/quest/end", end);
    }

    static Row raidParams(std::string_view more = "{}") { return with(json::parse(R"({"raid_id": "r1"})"), more); }
    // Asked as the host, whoever has reported last.
    Row raidStatus() const { return host.call("raid/battle/status", raidParams()).object("raid"); }

    // The riders below are built on it, so it has to come first.
    support::LocalServer server;
    Rider host{ server };
    Rider guest{ server };
    Rider veteran{ server, "veteran" };
};

std::vector<std::string> enemiesOf(const Row& entry)
{
    std::vector<std::string> ids;
    for (const Row& enemy : entry.list("enemy_list"))
        ids.push_back(enemy.text("enemy_master_id"));
    return ids;
}

}

TEST_F(Together, TheHostPaysAndEachMemberIsPaidOnce)
{
    const Row start = startWith("20001", { guest.id, veteran.id });
    const auto started = host.call("multi/quest/start", start);
    // The same start again, as after a lost answer: it must draw the same enemies and not take the
    // stamina twice. The host has 15 of 20 left after both, and the guest still has 20.
    EXPECT_TRUE(json_equal(host.call("multi/quest/start", start).value(guest.id + ".enemy_list"),
        started.value(guest.id + ".enemy_list")));
    EXPECT_EQ(host.count(Good::Stamina), 15);
    EXPECT_EQ(guest.count(Good::Stamina), 20);
    for (const Rider* member : { &guest, &veteran }) {
        // Compares the ids in their order, so the members meet the same enemies in the same
        // places.
        EXPECT_EQ(enemiesOf(started.object(member->id)), enemiesOf(started.object(host.id)));
        EXPECT_EQ(started.object(member->id).list("user_info").at(0).text("data.id"), member->id);
    }

    // The second end repeats the first. It has to give the same answer, and the counts of 53 and
    // 205 must not grow.
    for (int times = 0; times < 2; ++times) {
        // "90001" was not in the start, so it doesn't count as somebody met.
        const auto ended = finish(guest, start, { host.id, "90001" });
        EXPECT_THAT(ended.texts("first_matching_user_ids"), ElementsAre(host.id));
        EXPECT_EQ(json::dump(ended.value("gain_sc2_list")), fmt::format(R"({{"{}":5}})", host.id));
        EXPECT_TRUE(ended.list("quest_reward").at(0).flag("is_multi"));
        EXPECT_EQ(guest.count(Good::Hc), 53) << "a first clear, a first meeting, and help to a first clear";
        EXPECT_EQ(guest.count(Good::Sc2), 205);
    }
    EXPECT_NE(host.call("multi/quest/start", start).getErrorCode(), 0) << "it would be a free run for the guest";

    // A new qsid, but the same two players: the host is no longer a first meeting.
    const Row next = startWith("20001", { guest.id });
    host.call("multi/quest/start", next);
    EXPECT_THAT(finish(guest, next, { host.id }).texts("first_matching_user_ids"), ElementsAre());
}

TEST_F(Together, TheMissionsCountTheUnitThatAPartnerHasBrought)
{
    const Row start = startWith("20001", { guest.id });
    host.call("multi/quest/start", start);
    // Has to happen between the start, which draws the enemies, and the end, which pays for them.
    // It changes the guest's own run, not the host's.
    guest.act([](server::Call& call) {
        call.player.remove("unit_box", server::unit::ID, "5");
        // The last enemy is one that leaves a unit which takes a place in the box.
        const std::vector<Row> enemies = server::Run::findOpen(call.player).list("drawn.enemy_list");
        enemies.back().set("enemy_master_id", "1");
        enemies.back().erase("drop_unit");
    });
    for (const Row& mission : finish(guest, start, { host.id }).list("home_order")) {
        if (mission.text("data.home_order_master_id") == "202")
            EXPECT_EQ(mission.integer("data.count"), 5) << "units owned";
    }
}

TEST(StartTogether, CostsNothingWhenNobodyHasHeardOfIt)
{
    support::LocalServer server;
    support::Device device;
    support::signUp();
    // signUp has made the first player of this server, so the host has the first id. The guest is
    // made afterwards, or it would have taken that id.
    const Rider host = Rider::withId(server, std::to_string(server::Players::FIRST_ID));
    const Rider guest(server);
    const int full = host.count(Good::Stamina);
    // Goes through the game's own calls, so the result is what the game sees, not what the server
    // has done. Every try has a new qsid.
    const auto start = [&] {
        const Row asked = startOf("20001", R"({"difficulty": -1})");
        asked.set("guest_user_ids", std::vector{ guest.id });
        return support::call("multi/quest/start", json::dump(asked.get()))->isSuccess();
    };

    // The first start reaches the server, which takes the stamina, but the game gets no answer and
    // sees a failure.
    server.script("multi/quest/start", support::fault::lostAnswer(), 1);
    EXPECT_FALSE(start());
    EXPECT_LT(host.count(Good::Stamina), full);
    // Loading the player again shows that the game isn't in that ride, and nobody else was told of
    // it, so the stamina comes back.
    support::call("user_data");
    EXPECT_EQ(host.count(Good::Stamina), full);

    EXPECT_TRUE(start());
    support::call("user_data");
    EXPECT_LT(host.count(Good::Stamina), full) << "it may be under way";
}

TEST_F(Together, ARefusedStartChangesNobody)
{
    // Opened first so that this quest is refused with 10380101 for being played together, not with
    // 10380103 for being closed.
    host.act([](server::Call& call) { server::openQuest(call, "430201"); });
    // Taken after the quest is opened, since that changes the host as well.
    const std::string before = stateOf(host) + stateOf(guest);
    // The first four differ just in their guests: a second one "5", the same one twice, the host
    // itself, and three at once. The others have a good guest, but a closed quest, a stamina of 0
    // or the quest opened above.
    const std::pair<Row, int> CASES[] = {
        { startWith("20001", { guest.id, "5" }), 10100102 },
        { startWith("20001", { guest.id, guest.id }), 10100102 },
        { startWith("20001", { host.id }), 10100102 },
        { startWith("20001", { guest.id, veteran.id, "90001" }), 10100102 },
        { startWith("70001", { guest.id }), 10380103 },
        { with(startWith("20001", { guest.id }), R"({"stamina": 0})"), 10380102 },
        { startWith("430201", { guest.id }), 10380101 },
    };
    for (const auto& [start, code] : CASES)
        EXPECT_EQ(host.call("multi/quest/start", start).getErrorCode(), code) << json::dump(start.get());
    EXPECT_EQ(stateOf(host) + stateOf(guest), before);
}

TEST_F(Together, BeingNamedAsAGuestCostsNoRunAndSkipsNoStory)
{
    const Row own = startOf("10102");
    guest.call("quest/start", own);
    // Built before the shared quest starts, with the signature the guest has now.
    const Row ownEnd = endOf(guest, own);
    const Row shared = startWith("40605", { guest.id });
    veteran.call("multi/quest/start", shared);

    EXPECT_EQ(finish(guest, shared, { veteran.id }).getErrorCode(), 0);
    // The guest hasn't come to this quest in its own story, so being paid for it must not enter it
    // as cleared.
    EXPECT_EQ(statusOf(guest, "40605"), "");
    // The guest's own run is still open after the shared one has been started and ended.
    EXPECT_EQ(guest.call("quest/end", ownEnd).getErrorCode(), 0);
}

// As when the start of a room that the guest has left has been on its way for long.
TEST_F(Together, AGuestWhomAnotherHostNamesDuringTheRideIsPaidForIt)
{
    const Row ridden = startWith("20001", { guest.id });
    ASSERT_EQ(veteran.call("multi/quest/start", ridden).getErrorCode(), 0);
    // The later start names the guest too, but must not push out the ride the guest is in. The end
    // finds that ride by its qsid.
    ASSERT_EQ(host.call("multi/quest/start", startWith("20001", { guest.id })).getErrorCode(), 0);
    EXPECT_THAT(finish(guest, ridden, { veteran.id }).texts("first_matching_user_ids"), ElementsAre(veteran.id));
}

TEST_F(Together, AGuestWhoNeverRidesLosesNoPlay)
{
    const auto countPlaysLeft = [this] {
        return server::findBook(guest.look(), "20002").integer(server::book::PLAYS_LEFT);
    };
    for (const Rider* member : { &host, &guest })
        member->act([](server::Call& call) {
            call.tables.find("quest_limit", "1").set("limit_type", "start"); // the sample's only one counts clears
            server::openQuest(call, "20002");
        });
    const int all = countPlaysLeft();
    const Row start = startWith("20002", { guest.id });
    ASSERT_EQ(host.call("multi/quest/start", start).getErrorCode(), 0);
    // Although this limit counts starts, being named by a host takes no play from the guest. It is
    // taken when the guest's end arrives.
    EXPECT_EQ(countPlaysLeft(), all);
    ASSERT_EQ(finish(guest, start, { host.id }).getErrorCode(), 0);
    EXPECT_EQ(countPlaysLeft(), all - 1);
}

TEST_F(Together, HelpToAFirstClearIsRewardedThreeTimesADay)
{
    auto help = [&] {
        // A new player each time, since nobody clears a quest for the first time twice.
        const Rider beginner(server);
        const Row start = startWith("20001", { veteran.id });
        beginner.call("multi/quest/start", start);
        return finish(veteran, start, { beginner.id }).integer("assist_bonus.amount");
    };
    auto counted = [&] {
        const auto refreshed = veteran.call("multi/quest/refresh_data");
        return refreshed.list("multi_quest_assist_bonus").at(0).integer("data.current_count");
    };
    // The values in braces are worked out from left to right, so the 0 belongs to the fourth help.
    EXPECT_THAT((std::vector{ help(), help(), help(), help() }), ElementsAre(1, 1, 1, 0));
    EXPECT_EQ(counted(), 3);
    // The count starts again on the next day.
    server.game.advanceTime(24 * 3600);
    EXPECT_EQ(counted(), 0);
}

TEST_F(Together, ARaidsHpOnlyFallsAndItsScoresOnlyRise)
{
    support::putRaid(server, host.id);
    const Row start = startOf("450101", R"({"raid_id": "r1"})");
    // More than 900, so that the first report below is a fall.
    ASSERT_GT(host.call("quest/start", start).integer("raid.enemy_hp"), 900);
    // Sends a snapshot and gives back the HP and the sum of the scores that the host then sees.
    // The first score is the host's, whoever sends it. The 1 for "90001", who is no member, must
    // not count: the sum is 50, not 51.
    auto report = [&](const Rider& sender, int time, int hp, int score) {
        const Row snapshot = raidParams(fmt::format(
            R"({{"send_time": {}, "enemy_hp": {}, "raid_score_list": [{{"user_id": "{}", "score": {}}},
                {{"user_id": "90001", "score": 1}}]}})",
            time, hp, host.id, score));
        sender.call("quest/raid_snapshot", snapshot);
        return std::pair(raidStatus().integer("enemy_hp"), sumOf(raidStatus().list("raid_score_list"), "score"));
    };
    EXPECT_EQ(report(host, 20, 900, 50), std::pair(900, 50));
    EXPECT_EQ(report(host, 19, 800, 60), std::pair(900, 50)) << "an older one";
    // Newer than the last one, but with more HP and a lower score, so neither value is taken.
    EXPECT_EQ(report(host, 21, 950, 40), std::pair(900, 50));
    EXPECT_EQ(report(guest, 22, 1, 99), std::pair(900, 50)) << "no member";
    // Lets the guest in, whose start then makes it a member. Its next report has the time 22 again
    // and is taken, so the refused one has not moved the time on.
    host.act([](server::Call& call) { server::Raid::get(call, "r1").record.set("rescue_target", "both"); });
    EXPECT_EQ(guest.call("quest/start", startOf("450101", R"({"raid_id": "r1"})")).integer("raid.enemy_hp"), 900);
    EXPECT_EQ(report(guest, 22, 700, 70), std::pair(700, 70));

    // An end can bring the HP down to 0 as well. There is nothing left to rescue then, and asking
    // for help is refused.
    host.call("quest/end", endOf(host, start, R"({"raid": {"enemy_hp": 0}})"));
    EXPECT_EQ(raidStatus().integer("enemy_hp"), 0);
    EXPECT_EQ(host.call("raid/rescue", raidParams(R"({"rescue_target": "both"})")).getErrorCode(), 10650131);
}
