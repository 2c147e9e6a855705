// Rankings: what a ride changes in the lists, and what the end of a term pays.
#include "server/game/goods/Units.h"
#include "server/game/rankings/Leagues.h"
#include "server/game/rankings/RankingTerm.h"
#include "tests/server/Riding.h"

namespace {

using namespace riding;
using testing::ElementsAre;
using Answer = Rider::Answer;

constexpr int HOUR = 3600;
// Ids of the two rankings that are ridden in here.
constexpr char IN_LEAGUES[] = "1"; // a term is a week
constexpr char HOURLY[] = "2";

Answer rideMile(const Rider& rider, int damage, const char* quest = "410101")
{
    // Time and retry are the same for each ride, so that only the damage makes the difference
    // between scores.
    const Row score = json::object({ { "total_damage", damage }, { "clear_time", 300 }, { "has_retried", true } });
    return ride(rider, startOf(quest), json::dump(json::object({ { "score", score.get() } })));
}

Answer listOf(const Rider& rider, const char* ranking)
{
    return rider.call("ranking/list", json::object({ { "ranking_id", ranking } }));
}

// The lists hold updates, and the entry itself is in the data of each.
std::vector<Row> entriesOf(const Row& answer, const char* list = "list")
{
    std::vector<Row> entries;
    for (const Row& update : answer.object("ranking").list(list))
        entries.push_back(update.object("data"));
    return entries;
}

// An empty Row, which counts as false, means that the rider isn't in the list.
Row findIn(const std::vector<Row>& entries, const std::string& userId)
{
    for (const Row& entry : entries) {
        if (entry.text("user_id") == userId)
            return entry;
    }
    return {};
}

}

TEST(Rankings, ABetterRidePassesOthersAndPaysEachBorderOnce)
{
    support::LocalServer server;
    const Rider rider(server, "veteran");
    // A score of 3000 is enough to pass somebody but lies below the first border, so the rank
    // rises and no reward comes.
    const auto first = rideMile(rider, 3000);
    const Row self = first.object("ranking").object("self");
    const int firstRank = self.integer("new_score.data.rank");
    EXPECT_GT(self.integer("old_score.data.rank"), firstRank);
    EXPECT_EQ(self.integer("other_score.data.rank"), firstRank + 1) << "who was passed stands right behind";
    EXPECT_TRUE(first.texts("get_score_reward_ids").empty());

    // This ride leaps over three borders at once, and each of them pays.
    const auto best = rideMile(rider, 4000000);
    EXPECT_EQ(best.object("ranking").object("self").integer("new_score.data.rank"), 1);
    EXPECT_THAT(best.texts("get_score_reward_ids"), ElementsAre("1", "2", "3"));

    // A worse ride than the best one passes nobody, and the borders that it reaches again have
    // been paid.
    const auto worse = rideMile(rider, 20000);
    EXPECT_FALSE(worse.object("ranking").object("self").has("other_score"));
    EXPECT_TRUE(worse.texts("get_score_reward_ids").empty());
    const auto entries = entriesOf(worse);
    EXPECT_EQ(entries.front().text("user_id"), rider.id);
    // The ranks run from 1 without gaps or shared places.
    for (size_t place = 0; place < entries.size(); ++place)
        EXPECT_EQ(entries[place].integer("rank"), static_cast<int>(place) + 1);
}

TEST(Rankings, RidersOfOneLeagueSeeEachOthersScoresAndDecks)
{
    support::LocalServer server;
    const Rider one(server, "veteran");
    const Rider other(server, "veteran");
    rideMile(one, 5000);

    const auto list = listOf(other, IN_LEAGUES);
    EXPECT_TRUE(findIn(entriesOf(list), one.id));
    EXPECT_TRUE(findIn(entriesOf(list, "top_list"), one.id));
    EXPECT_GT(entriesOf(list, "top_list").size(), entriesOf(list).size()) << "all leagues have their best there";
    EXPECT_EQ(list.list("next_league_list").size(), 3u);

    // The score was entered under the old name, so the list has to look up the present one.
    one.call("user/name", json::object({ { "name", "Nell" } }));
    EXPECT_EQ(findIn(entriesOf(listOf(other, IN_LEAGUES)), one.id).text("name"), "Nell");

    const auto askDeck = [&](const std::string& id) {
        return other.call("ranking/user/deck", json::object({ { "ranking_id", IN_LEAGUES }, { "target_user_id", id } }))
            .list("ranked_deck");
    };
    // The deck names its leader by the unit's own id, while the ranking shows the kind, so the
    // unit must be found first.
    const Row leader = server::findUnit(one.look(), server::getCurrentDeck(one.look()).text("leader"));
    ASSERT_EQ(askDeck(one.id).size(), 1u);
    EXPECT_EQ(askDeck(one.id).front().text("data.leader_unit_master_id"), leader.text(server::unit::MASTER_ID));
    EXPECT_FALSE(askDeck(entriesOf(list).back().text("user_id")).empty()) << "a sample rider's";
    EXPECT_TRUE(askDeck(other.id).empty()) << "who hasn't ridden has no deck to show";
}

TEST(Rankings, TheEndOfATermPaysOnceAndTheNextStartsAnew)
{
    support::LocalServer server;
    const Rider rider(server, "veteran");
    const auto countLetters = [&] { return rider.look().rows("mail_box").size(); };
    rideMile(rider, 4000000, "410201");
    EXPECT_EQ(findIn(entriesOf(listOf(rider, HOURLY)), rider.id).integer("rank"), 1);
    // The letters are counted after the ride, so that only the one for the end of the term is new
    // below.
    const size_t letters = countLetters();

    // The ranking rests for a time after each term: one hour later the list is empty and the prize
    // has come, two hours later the next term runs without this rider and brings no second letter.
    server.game.advanceTime(HOUR);
    EXPECT_TRUE(entriesOf(listOf(rider, HOURLY)).empty()) << "it has closed";
    ASSERT_EQ(countLetters(), letters + 1);
    EXPECT_EQ(rider.look().rows("mail_box").back().integer("hc"), 20);
    EXPECT_EQ(rider.look().rows("mail_box").back().list("units").size(), 5u);

    server.game.advanceTime(HOUR);
    const auto next = entriesOf(listOf(rider, HOURLY));
    EXPECT_FALSE(next.empty());
    EXPECT_FALSE(findIn(next, rider.id));
    EXPECT_EQ(countLetters(), letters + 1);
}

TEST(Rankings, ThePlaceAtTheEndDecidesOnTheNextLeague)
{
    support::LocalServer server;
    const Rider rider(server, "veteran");
    const auto getStanding = [&] { return rider.look().row(server::LEAGUE_STANDING); };
    // The standing is read after this call, which places the rider in league 3.
    rider.call("user_data");
    EXPECT_EQ(getStanding().text("league_id"), "3");

    // A term that is over, whose best rider this is.
    rider.act([](server::Call& call) {
        const Row ranking = call.tables.find("ranking", IN_LEAGUES);
        server::getLeagueStanding(call, ranking).set("total_score", 10000000);
        // The entry is made in term 1, and the player's notes name the same number as the last
        // term ridden in. The next call for the player's data finds that term over, pays for it
        // and moves the rider.
        const server::RankingTerm term(call, ranking, 1);
        term.enter(json::object({ { "user_id", call.player.id }, { "group_id", "3" }, { "league_id", "3" },
                       { "score", 10000000 } }),
            {});
        call.player.notes.open("ranking_terms").set(IN_LEAGUES, 1);
    });
    rider.call("user_data");
    // First place leads from league 3 straight to league 1, without a term in league 2.
    EXPECT_EQ(getStanding().text("league_id"), "1");
    EXPECT_EQ(getStanding().integer("total_score"), 0) << "the next term counts anew";
    EXPECT_EQ(rider.look().rows("mail_box").back().integer("hc"), 20) << "the league that it was ridden in pays";
}

TEST(Rankings, ARideThatEndsAfterTheRankingCountsForNothing)
{
    support::LocalServer server;
    const Rider rider(server, "veteran");
    const Row start = startOf("410201");
    rider.call("quest/start", start);
    // The ride began in time, but its term is over when it ends. The quest itself still counts,
    // and only the rider's part of the ranking is left out.
    server.game.advanceTime(HOUR);
    const auto end = rider.call("quest/end", endOf(rider, start, R"({"score": {"total_damage": 5000}})"));
    EXPECT_EQ(end.getErrorCode(), 0);
    EXPECT_FALSE(end.object("ranking").has("self"));
}
