/*
 * Drives the raid calls of a local server through riders and checks the answers, the prices and
 * the rows that are left behind. The usual path opens a spot to get a raid id, starts a ride with
 * that id, reports the boss's HP and a score in a snapshot, and collects the reward once the HP is
 * 0. Where playing up to a situation would take long, a test writes the server's rows directly
 * through act. Time passes by moving the server's clock and adds up within a test, so the order of
 * the steps matters.
 */
#include "game/userdata/raids/resets.h"
#include "server/game/Schedules.h"
#include "server/game/goods/Units.h"
#include "server/game/raids/Raid.h"
#include "server/game/state/Friendships.h"
#include "tests/server/Riding.h"

#include <fmt/format.h>

namespace {

using namespace riding;
using testing::ElementsAre;
using testing::Ge;

constexpr char BOSS_QUEST[] = "450101";
// Master ids of two units for the test of attributes, where only the second one fulfils the
// attribute.
constexpr char FOUR_STARS[] = "6";
constexpr char FIVE_STARS[] = "16";

// Each has the sample's first boss at the first spot.
class Raids : public testing::Test {
protected:
    // The members are constructed before this body runs, so host and guest already exist when the
    // seed is set.
    Raids() { server.game.seed(1); }

    static Row rowOf(const Rider& rider, const char* section) { return rider.look().row(section); }

    static Row findSpot(const Rider& rider)
    {
        return rider.look().find("raid_event", "raid_event_master_id", "10001").list("spot_list").at(0);
    }

    // The id must be read after the refresh, because that call may put another raid at the spot,
    // as it does once the old one has been won and collected.
    static std::string openSpot(const Rider& rider)
    {
        EXPECT_EQ(rider.call("raid/refresh").getErrorCode(), 0);
        return findSpot(rider).text("raid_id");
    }

    // The raid id is set last, so it prevails over one in the additional parameters. A Row refers
    // to its JSON object, which is why a const one can still be changed.
    static Row startAt(const std::string& raidId, std::string_view more = "{}")
    {
        const Row start = startOf(BOSS_QUEST, more);
        start.set("raid_id", raidId);
        return start;
    }

    static Row naming(const std::string& raidId, std::string_view more = "{}")
    {
        return with(json::object({ { "raid_id", raidId } }), more);
    }

    // The report of a ride that leaves the boss with so much HP.
    static void strikeTo(const Rider& rider, const std::string& raidId, int hp, int score)
    {
        // The doubled braces stand for literal ones in fmt, so an hp of 5000 gives an object that
        // begins with "enemy_hp": 5000. An hp of 0 reports the win.
        const Row report = naming(raidId, fmt::format(R"({{ "enemy_hp": {}, "send_time": 2000000000 }})", hp));
        // Only the reporting rider's score is sent. The server keeps what others reported before:
        // in the test of the shared boss the guest strikes last, and the host still reaches the
        // score border.
        report.append("raid_score_list", json::object({ { "user_id", rider.id }, { "score", score } }));
        EXPECT_EQ(rider.call("quest/raid_snapshot", report).getErrorCode(), 0);
    }

    // A negative number stops short of the reset: -60 is a minute before it, 1 a second after it.
    // The reset is looked up from the server's present time, so a call with -60 followed by one
    // with 1 crosses the same reset.
    void goToReset(korvan::ResetCycle cycle, long secondsAfter)
    {
        std::time_t now = 0;
        host.act([&](server::Call& call) { now = call.now; });
        server.game.advanceTime(korvan::findReset(now, cycle, 1) - now + secondsAfter);
    }

    // The server has to stand before the riders, since members are constructed in this order and
    // destroyed in reverse, and both riders are built on it.
    support::LocalServer server;
    Rider host{ server };
    Rider guest{ server };
};

}

TEST_F(Raids, ARideIsPaidForOnceAlsoWhenItsBattleNeverBeganOrIsBrokenOff)
{
    const std::string id = openSpot(host);
    EXPECT_EQ(host.count(Good::RaidCost), 20);
    // Returns the parameters so that the end of the ride can be built from the same start.
    const auto start = [&](bool hasNeverBegun) {
        const Row params = startAt(id, hasNeverBegun ? R"({ "is_raid_retry": 1 })" : "{}");
        EXPECT_GT(host.call("quest/start", params).integer("raid.enemy_hp"), 0);
        return params;
    };
    // The cost is what the host has left, not what was paid. The battle's own count and the count
    // for the whole event have to rise together, once for each paid ride.
    const auto expect = [&](int cost, int rides) {
        EXPECT_EQ(host.count(Good::RaidCost), cost);
        EXPECT_EQ(rowOf(host, "raid_battle").list("battle_list").at(0).integer("resume_count"), rides);
        EXPECT_EQ(host.look().find("raid_battle_count", "raid_event_master_id", "10001").integer("count"), rides);
    };
    start(false);
    expect(18, 1); // the campaign halves the price
    EXPECT_EQ(statusOf(host, BOSS_QUEST), "played") << "this ends the lesson";
    for (const bool hasNeverBegun : { true, false }) { // from its spot it starts again without saying so
        start(hasNeverBegun);
        expect(18, 1);
    }

    // A report proves that the ride took place, so the next start is a new ride with a price: 18 -
    // 1 = 17.
    strikeTo(host, id, 6000, 2000);
    start(false); // the game was ended during the ride
    expect(17, 2); // whoever comes back pays the price of a rescue
    strikeTo(host, id, 5000, 3000);
    EXPECT_EQ(
        host.call("quest/start", startAt(id, R"({ "is_raid_retry": 1 })")).getErrorCode(), server::PRICE_HAS_CHANGED)
        << "its report shows that it rode, so the player is told that there is a price";
    // The refused retry took nothing, so this start pays a single point, from 17 to 16, and is the
    // third ride.
    start(false);
    expect(16, 3);

    // No report has come since the last paid start, so the retry inside this line is free, and
    // losing changes neither number. The start after it is a new ride and pays again.
    host.call("quest/end", endOf(host, start(true), R"({ "result_type": "lose" })"));
    expect(16, 3);
    start(false);
    expect(15, 4);
}

TEST_F(Raids, AStrangerWhoIsCalledSharesTheBossAndEachIsPaidOnce)
{
    const std::string id = openSpot(host);
    // The list has to be asked for first, because the answer is read from the rider's stored rows.
    const auto isCalled = [&](const Rider& rider) {
        rider.call("raid/battle_list/find");
        const std::vector<Row> calls = rowOf(rider, "raid_rescue").list("rescue_list");
        return std::ranges::any_of(calls, [&](const Row& each) { return each.text("raid_id") == id; });
    };
    // The first call for help goes to friends only and the guest is none, so it stays unheard
    // until the second call goes to strangers too.
    host.call("quest/start", startAt(id, R"({ "rescue_target": "friend" })"));
    EXPECT_FALSE(isCalled(guest));
    host.call("raid/rescue", naming(id, R"({ "rescue_target": "not_friend" })"));
    EXPECT_TRUE(isCalled(guest));

    strikeTo(host, id, 5000, 3000);
    // The name changes after the score was reported, so finding it in the joined battle shows that
    // the list gives the present name and not the one at the time of the report.
    host.call("user/name", json::object({ { "name", "Nell" } }));
    const auto joined = guest.call("quest/start", startAt(id));
    EXPECT_EQ(joined.integer("raid.enemy_hp"), 5000);
    EXPECT_EQ(joined.list("raid.raid_score_list").front().text("user_name"), "Nell");
    EXPECT_FALSE(isCalled(guest)) << "joined";
    // The boss still has 5000 HP, so there is nothing to collect yet.
    EXPECT_EQ(guest.call("raid/reward/earn", naming(id)).getErrorCode(), 10650134);

    strikeTo(guest, id, 0, 4000);
    // Each rider collects twice. The second call repeats the number of the first answer but leaves
    // the points as they are, so a client that missed the answer can ask again without being paid
    // twice.
    for (const Rider* rider : { &host, &guest }) {
        const auto earned = rider->call("raid/reward/earn", naming(id));
        EXPECT_EQ(earned.integer("gained_raid_point") % 100, 0);
        EXPECT_GE(earned.integer("gained_raid_point"), 600);
        EXPECT_TRUE(earned.flag("reaches_score_border"));
        const int points = rider->count(Good::RaidPoint);
        const auto repeated = rider->call("raid/reward/earn", naming(id));
        EXPECT_EQ(repeated.integer("gained_raid_point"), earned.integer("gained_raid_point"));
        EXPECT_EQ(rider->count(Good::RaidPoint), points);
        EXPECT_TRUE(rowOf(*rider, "raid_battle").list("battle_list").empty());
    }
    // After the win a refresh puts a raid with a new id at the spot. The spot remembers the
    // defeat, but no battle has begun there.
    openSpot(host);
    EXPECT_NE(findSpot(host).text("raid_id"), id);
    EXPECT_TRUE(findSpot(host).flag("is_defeated"));
    EXPECT_FALSE(findSpot(host).flag("is_started"));
}

TEST_F(Raids, WhoeverHasHeardACallMayFollowItAlsoAsTheHostsNewFriend)
{
    const std::string id = openSpot(host);
    host.call("quest/start", startAt(id, R"({ "rescue_target": "not_friend" })"));
    guest.call("raid/battle_list/find");
    // The call went to strangers only. The guest heard it as one, so becoming a friend afterwards
    // doesn't take away the right to join.
    guest.act([&](server::Call& call) { server::befriend(call.player, call.findPlayer(host.id), call.now); });
    EXPECT_EQ(guest.call("quest/start", startAt(id)).getErrorCode(), 0);

    // The newcomer is a friend before looking at the list, so a call meant for strangers doesn't
    // reach this rider, and knowing the raid id isn't enough to join.
    Rider newcomer(server);
    newcomer.act([&](server::Call& call) { server::befriend(call.player, call.findPlayer(host.id), call.now); });
    newcomer.call("raid/battle_list/find");
    EXPECT_EQ(newcomer.call("quest/start", startAt(id)).getErrorCode(), server::BAD_REQUEST);
}

TEST_F(Raids, WhenARaidClosesItsBattlesGoOnAndNobodyBeginsOrJoinsOneAnyMore)
{
    // These helpers work on another event than the fixture's, because this one's window ends
    // during the test.
    const auto spotOfClocks = [](const Rider& rider, size_t index) {
        return rider.look().find("raid_event", "raid_event_master_id", "10002").list("spot_list").at(index);
    };
    const auto rideAt = [](const Rider& rider, const std::string& raidId, const char* more = "{}") {
        // The quest id is merged in last, since startAt has already put that of the fixture's boss
        // there.
        return rider.call("quest/start", with(startAt(raidId, more), R"({ "quest_id": "450104" })")).getErrorCode();
    };
    const auto countCalls = [&](const Rider& rider) {
        rider.call("raid/badge");
        // The projection compares the event id of each call with the one wanted, so calls for
        // other raids don't count.
        return std::ranges::count(rowOf(rider, "raid_rescue").list("rescue_list"), "10002",
            [](const Row& call) { return call.text("raid_event_master_id"); });
    };
    std::time_t secondsLeft = 0;
    host.act([&](server::Call& call) {
        const std::string schedule = call.tables.find("raid_event_master", "10002").text("schedule_id");
        // The time left is taken from the tables and the server's clock, so the steps below stand
        // in a fixed distance to the end of the window.
        secondsLeft = server::findWindowEnd(call.tables, { schedule }, call.now) - call.now;
    });
    // The battle starts 200 seconds before the raid closes. The later step of 260 seconds then
    // lands 60 seconds after the end, while the battle itself still runs.
    server.game.advanceTime(secondsLeft - 200);
    openSpot(host);
    // The guest gets a spot while the raid is open, so that the refusal below is due to the closed
    // raid and not to a missing battle.
    openSpot(guest);
    const std::string id = spotOfClocks(host, 0).text("raid_id");
    EXPECT_EQ(rideAt(host, id, R"({ "rescue_target": "not_friend" })"), 0);
    EXPECT_GE(countCalls(guest), 1);

    server.game.advanceTime(260); // too short for the sample riders to win
    EXPECT_EQ(countCalls(guest), 0);
    EXPECT_EQ(rideAt(guest, id), server::OUT_OF_SCHEDULE);
    EXPECT_EQ(rideAt(guest, spotOfClocks(guest, 0).text("raid_id")), server::OUT_OF_SCHEDULE);
    strikeTo(host, id, 5000, 3000);
    EXPECT_EQ(rideAt(host, id), 0) << "only the battle's own end limits it";
    EXPECT_TRUE(spotOfClocks(host, 0).flag("is_started"));
    strikeTo(host, id, 0, 4000);
    // The spot is read from stored rows, so a call comes between the winning report and the look
    // at it.
    host.call("raid/badge");
    EXPECT_FALSE(spotOfClocks(host, 0).flag("is_started")) << "the battle is over";
    EXPECT_GE(host.call("raid/reward/earn", naming(id)).integer("gained_raid_point"), 600);
}

TEST_F(Raids, PointsCountForTheWeekInWhichTheyAreCollected)
{
    goToReset(korvan::ResetCycle::WEEKLY, -60);
    const std::string id = openSpot(host);
    // Puts a high sum into the week that is about to end. The boss is beaten in that week too, but
    // the points are collected in the next, whose sum must hold them alone and nothing of the
    // 10000.
    host.act([](server::Call& call) { call.player.row("raid_point").set("weekly", 10000); });
    host.call("quest/start", startAt(id));
    strikeTo(host, id, 0, 7000);
    goToReset(korvan::ResetCycle::WEEKLY, 1);
    const int gained = host.call("raid/reward/earn", naming(id)).integer("gained_raid_point");
    EXPECT_GE(gained, 600) << "last week's are no hindrance";
    EXPECT_EQ(rowOf(host, "raid_point").integer("weekly"), gained);
}

TEST_F(Raids, WhatItsAttributesPromiseHoldsForWhoeverBringsTheirUnits)
{
    // Returns whether the battle marks the attribute as fulfilled, and the points that were
    // earned.
    const auto earnWith = [&](const Rider& rider, const char* unitKind) {
        const std::string id = openSpot(rider);
        // The attribute and the unit are written before the start, so that the ride is judged by
        // them. The unit's kind is overwritten in place, which spares giving the rider a new one.
        rider.act([&](server::Call& call) {
            const Row drawn = server::Raid::get(call, id).record;
            drawn.set("attributes", json::parse(R"([{ "raid_attribute_master_id": "3" }])"));
            const Row deck = server::getCurrentDeck(call.player);
            server::getMembers(call.player, deck).front().set(server::unit::MASTER_ID, unitKind);
            for (const char* slot : { "unit1", "unit2", "unit3", "unit4" }) // whose cost would be too much
                deck.set(slot, "");
        });
        EXPECT_EQ(rider.call("quest/start", startAt(id)).getErrorCode(), 0);
        const Row battle = rowOf(rider, "raid_battle").list("battle_list").at(0);
        strikeTo(rider, id, 0, 1); // too low a score for more than the boss's own points
        const int points = rider.call("raid/reward/earn", naming(id)).integer("gained_raid_point");
        return std::pair(battle.list("attributes").at(0).flag("is_proceeded"), points);
    };
    // Both riders get the 600 points of the boss, and the fulfilled attribute adds 300 to them.
    EXPECT_EQ(earnWith(host, FOUR_STARS), std::pair(false, 600));
    EXPECT_EQ(earnWith(guest, FIVE_STARS), std::pair(true, 900));
}

TEST_F(Raids, SampleRidersWinForWhoeverCallsThemButNotWhileSomebodyRides)
{
    const std::string id = openSpot(host);
    const auto hpNow = [&] { return host.call("raid/battle/status", naming(id)).integer("raid.enemy_hp"); };
    const Row start = startAt(id, R"({ "rescue_target": "both" })");
    const int full = host.call("quest/start", start).integer("raid.enemy_hp");
    // The host's ride is still open, so a minute passes without any loss of HP although both
    // friends and strangers were called.
    server.game.advanceTime(60);
    EXPECT_EQ(hpNow(), full);

    // Ending the ride, even as a loss, lets the sample riders go on. The same minute now costs the
    // boss some HP but not all, and 180 seconds more bring it to 0.
    host.call("quest/end", endOf(host, start, R"({ "result_type": "lose" })"));
    server.game.advanceTime(60);
    EXPECT_LT(hpNow(), full);
    EXPECT_GT(hpNow(), 0);
    server.game.advanceTime(180);
    EXPECT_EQ(hpNow(), 0);
    EXPECT_GE(host.call("raid/reward/earn", naming(id)).integer("gained_raid_point"), 600);
}

TEST_F(Raids, ThreeSampleRidersAlwaysAskForHelp)
{
    const auto listCalls = [&] {
        host.call("raid/battle_list/find");
        return rowOf(host, "raid_rescue").list("rescue_list");
    };
    // The places in this list have a meaning: the first battle can be joined, the second is nearly
    // won with less than a fifth of its HP, and the third refuses riders.
    std::vector<Row> calls = listCalls();
    ASSERT_EQ(calls.size(), 3u);
    const std::string fresh = calls[0].text("raid_id");
    host.act([&](server::Call& call) {
        const auto nearlyWon = server::Raid::get(call, calls[1].text("raid_id"));
        EXPECT_LT(nearlyWon.getHp(), nearlyWon.getFullHp() / 5);
    });
    const Row full = startAt(calls[2].text("raid_id"));
    // The quest must be that of this raid's own boss. With another one the start would be refused
    // for the wrong quest, and the check below would show nothing about the third battle.
    host.act([&](server::Call& call) {
        full.set("quest_id", server::Raid::get(call, full.text("raid_id")).boss.text("quest_id"));
    });
    EXPECT_EQ(host.call("quest/start", full).getErrorCode(), 10650132);
    EXPECT_EQ(host.call("quest/start", startAt(fresh)).getErrorCode(), 0);
    // The battle just joined has left the list and another has taken its place, so there are three
    // again.
    calls = listCalls();
    EXPECT_EQ(calls.size(), 3u);
    EXPECT_NE(calls[0].text("raid_id"), fresh);
}

TEST_F(Raids, TheCostComesBackAtTheRateOfEachHour)
{
    openSpot(host);
    // Cost and time are set together, so that the points come back from 0 and from this moment on.
    host.act([](server::Call& call) {
        const Row cost = call.player.row("raid_cost");
        cost.set("cost", 0);
        cost.setTime("cost_updated_at", call.now);
    });
    // It is Wednesday noon. On Saturdays a point takes half the time from 10:00 to 12:00.
    const auto countAfter = [&](int hours) {
        // The hours add up over the calls, each of which goes on from where the last one stopped.
        server.game.advanceTime(hours * 3600);
        return host.count(Good::RaidCost);
    };
    // Six points an hour is one every ten minutes.
    EXPECT_EQ(countAfter(1), 6);
    host.act([](server::Call& call) { server::take(call, { Good::RaidCost, 6 }); });
    // From Wednesday 13:00 these 68 hours lead to Saturday 9:00. At six an hour that would be far
    // more than 20, where the count stops. Emptied again, it gains 6 until 10:00 and 12 until
    // 11:00, which makes the 18 below.
    EXPECT_EQ(countAfter(3 * 24 - 4), 20);
    host.act([](server::Call& call) { server::take(call, { Good::RaidCost, 20 }); });
    EXPECT_EQ(countAfter(2), 18) << "an hour at each rate";
    EXPECT_GE(rowOf(host, "raid_cost").time("cost_updated_at"), 1781316000) << "not before the rate of now began";
}

TEST_F(Raids, ItemsMayRaiseTheCostPastItsMaximumButOnlyWhenItIsLow)
{
    const std::string id = openSpot(host);
    const Row items = json::parse(R"({ "raid_items": [{ "raid_item_master_id": "2", "quantity": 1 }] })");
    // The cost is at its full 20, so the item is refused. It must not be used up by this, because
    // the same item has to serve for the call below.
    EXPECT_EQ(host.call("raid/cost/recover", items).getErrorCode(), 10650135);
    host.call("quest/start", startAt(id));
    EXPECT_EQ(host.call("raid/cost/recover", items).getErrorCode(), 0);
    // The start took 2 of 20 points and the item gives 20, so 18 + 20 = 38 goes past the maximum.
    EXPECT_EQ(host.count(Good::RaidCost), 38);
    EXPECT_EQ(host.count(Good::RaidItem, "2"), 0);
}

TEST_F(Raids, WhatTheClientCouldHaveKnownIsRefused)
{
    const std::string own = openSpot(host);
    const std::string foreign = openSpot(guest);
    host.call("quest/start", startAt(own));
    // The host's own battle runs, so each case fails for a single reason: an unknown raid, a
    // missing raid id, a raid of somebody who called nobody, the quest of another boss, or an
    // unknown target.
    const struct {
        const char* path;
        Row params;
        int code;
    } CASES[] = {
        { "quest/start", startAt("none"), 10100102 },
        { "quest/start", startOf(BOSS_QUEST), 10100102 },
        { "quest/start", startAt(foreign), 10100102 }, // its host has called nobody
        { "quest/start", with(startAt(own), R"({ "quest_id": "450102" })"), 10100102 },
        { "raid/rescue", naming(foreign, R"({ "rescue_target": "both" })"), 10100102 },
        { "raid/rescue", naming(own, R"({ "rescue_target": "everybody" })"), 10100102 },
        { "raid/reward/earn", naming(foreign), 10100102 },
        { "quest/raid_snapshot", naming(foreign, R"({ "enemy_hp": 1 })"), 10100102 },
    };
    // The whole state is compared before and after, so a refused call that took a price or left a
    // row would be noticed wherever it did so.
    const std::string before = stateOf(host);
    for (const auto& [path, params, code] : CASES)
        EXPECT_EQ(host.call(path, params).getErrorCode(), code) << path << json::dump(params.get());
    EXPECT_EQ(stateOf(host), before);

    // An hour later the battle's own time is over, so even its host can't ride on, and the code
    // differs from that for wrong parameters.
    server.game.advanceTime(3600);
    EXPECT_EQ(host.call("quest/start", startAt(own)).getErrorCode(), 10650113);
}

TEST_F(Raids, AnOfferIsPaidForAsOftenAsItsDayOrWeekAllows)
{
    openSpot(host);
    host.act([](server::Call& call) { server::give(call, { Good::RaidPoint, 10000 }); });
    // The histories are asked for first, so that the stored counts are up to date when they are
    // read after a reset.
    const auto countTaken = [&](const char* offer) {
        EXPECT_EQ(host.call("raid/shop/histories").getErrorCode(), 0);
        return host.look().find("raid_shop_item", "raid_shop_item_master_id", offer).integer("exchanged_quantity");
    };
    const auto exchange = [&](const char* offer) {
        return host.call("raid/shop/exchange", json::object({ { "raid_shop_item_master_id", offer } })).getErrorCode();
    };
    const int cups = host.count(Good::RaidItem, "1");
    const int points = host.count(Good::RaidPoint);
    // The first offer may be taken three times and the second once. The refused tries neither pay
    // nor give: four exchanges cost 2300 points together, and the first offer has given three
    // cups.
    for (const int code : { 0, 0, 0, 10100102 })
        EXPECT_EQ(exchange("1"), code);
    EXPECT_EQ(exchange("2"), 0);
    EXPECT_EQ(exchange("2"), 10100102);
    EXPECT_EQ(host.count(Good::RaidItem, "1"), cups + 3);
    EXPECT_EQ(host.count(Good::RaidPoint), points - 2300);
    EXPECT_EQ(countTaken("1"), 3);

    goToReset(korvan::ResetCycle::DAILY, -60);
    EXPECT_EQ(countTaken("1"), 3);
    // The day's reset clears the count of the first offer only. The second one keeps its count
    // until the week's.
    goToReset(korvan::ResetCycle::DAILY, 1);
    EXPECT_EQ(countTaken("1"), 0);
    EXPECT_EQ(countTaken("2"), 1);
    goToReset(korvan::ResetCycle::WEEKLY, 1);
    EXPECT_EQ(countTaken("2"), 0);
}

TEST(RaidResets, ComeAtElevenOfTheGamesTimeEachDayAndOnMondays)
{
    // The text is in the game's local time. timegm reads it as UTC, and taking off the zone's
    // offset gives the real moment. The date starts zeroed because strptime fills in only the
    // fields that its format names.
    const auto toTime = [](const char* text) {
        std::tm date{};
        strptime(text, "%Y-%m-%d %H:%M:%S", &date);
        return timegm(&date) - korvan::GAME_TIME_ZONE;
    };
    using enum korvan::ResetCycle;
    // Exactly at 11:00 the next reset is a day away, so a reset doesn't count as its own
    // successor. The other cases cross the end of a month and stand before and after the reset on
    // a Monday.
    const struct {
        korvan::ResetCycle cycle;
        const char* now;
        const char* next;
    } CASES[] = {
        { DAILY, "2026-06-10 10:59:59", "2026-06-10 11:00:00" },
        { DAILY, "2026-06-10 11:00:00", "2026-06-11 11:00:00" },
        { DAILY, "2026-06-30 23:00:00", "2026-07-01 11:00:00" },
        { WEEKLY, "2026-06-08 10:00:00", "2026-06-08 11:00:00" }, // a Monday
        { WEEKLY, "2026-06-08 12:00:00", "2026-06-15 11:00:00" },
        { WEEKLY, "2026-06-10 12:00:00", "2026-06-15 11:00:00" },
        { WEEKLY, "2026-06-14 09:00:00", "2026-06-15 11:00:00" },
    };
    for (const auto& [cycle, now, next] : CASES)
        EXPECT_EQ(korvan::findReset(toTime(now), cycle, 1), toTime(next)) << now;
}

TEST_F(Raids, AnExchangeThatTheOffersRulesForbidTakesNothing)
{
    openSpot(host);
    const Row offer = json::object({ { "raid_shop_item_master_id", "6" } });
    // Gives one of each of the four units that the offer takes. If asked to, it marks only the
    // last, 37, so one favourite among them must be enough to stop the exchange.
    const auto holdLanterns = [&](bool areFavorites) {
        host.act([=](server::Call& call) {
            for (const char* id : { "34", "35", "36", "37" }) {
                const Row stack = call.player.open("material_box", "unit_master_id", id);
                stack.set("quantity", 1);
                stack.set("favorite", areFavorites && *id == '3' && id[1] == '7');
            }
        });
    };
    const auto setHeld = [&](const char* section, const char* key, const char* id, int count) {
        host.act([=](server::Call& call) { call.player.open(section, key, id).set("quantity", count); });
    };
    holdLanterns(true);
    EXPECT_EQ(host.call("raid/shop/exchange", offer).getErrorCode(), 10100102) << "a favourite stays";
    holdLanterns(false);
    // The offer gives a unit 40, whose stack is full at 9999. The refusal must leave the units
    // that would have paid for it, and with 9998 there is room for exactly one.
    setHeld("material_box", "unit_master_id", "40", 9999);
    EXPECT_EQ(host.call("raid/shop/exchange", offer).getErrorCode(), 10100207);
    EXPECT_EQ(host.count(Good::Unit, "34"), 1);
    setHeld("material_box", "unit_master_id", "40", 9998);
    EXPECT_EQ(host.call("raid/shop/exchange", offer).getErrorCode(), 0);
    EXPECT_EQ(host.count(Good::Unit, "34"), 0);
    // The successful exchange used up the four units, so a second one has nothing to pay with.
    EXPECT_EQ(host.call("raid/shop/exchange", offer).getErrorCode(), 10100102);
}

TEST_F(Raids, AnIncubatorFillsStepByStepAndStartsAnewWhenItsUnitIsTaken)
{
    openSpot(host);
    // Enough for the ten steps that are allowed at most: each costs 100 points and one unit 35.
    host.act([](server::Call& call) {
        server::give(call, { Good::RaidPoint, 1100 });
        server::give(call, { Good::Unit, 10, "35" });
    });
    const Row named = json::object({ { "raid_incubator_master_id", "1" } });
    const int before = host.count(Good::Unit, "40");
    int steps = 0;
    // Collecting is tried before each step and fails until the incubator is full. The try that
    // succeeds also takes the unit and ends the loop, while the limit of 20 keeps a faulty server
    // from running it forever.
    while (host.call("raid/incubator/earn", named).getErrorCode() != 0 && steps < 20) {
        const int points = host.count(Good::RaidPoint);
        const int lanterns = host.count(Good::Unit, "35");
        const auto answer = host.call("raid/incubator/proceed", named);
        ASSERT_EQ(answer.getErrorCode(), 0);
        EXPECT_FALSE(answer.text("success_type").empty());
        EXPECT_EQ(host.count(Good::RaidPoint), points - 100) << "the first lap has a price of its own";
        EXPECT_EQ(host.count(Good::Unit, "35"), lanterns - 1);
        ++steps;
    }
    EXPECT_LE(steps, 10);
    EXPECT_EQ(host.count(Good::Unit, "40"), before + 1);
    const auto rowOfIncubator = [&](const char* section) {
        return host.look().find(section, "raid_incubator_master_id", "1");
    };
    // Taking the unit sets the progress back to 0 and counts the lap, so collecting again is
    // refused until it has been filled anew.
    EXPECT_EQ(rowOfIncubator("raid_incubator").integer("progress"), 0);
    EXPECT_EQ(rowOfIncubator("raid_incubator_earn_count").integer("count"), 1);
    EXPECT_EQ(host.call("raid/incubator/earn", named).getErrorCode(), 10100102) << "it is empty";
}
