/*
 * Keeps the rankings: it enters rides, sends the lists and pays out when a term ends. A ride
 * counts only if it beats the player's best, and entering it notes the term's start in the
 * player's notes. Later calls compare that start with the schedule, and a term that has ended is
 * paid for and its note removed. This closing must come before lists are sent or rides are
 * counted, because it can move the player to another league. Prizes go by the place in the group,
 * leagues by the place among all riders.
 */
#include "server/game/Area.h"
#include "server/game/Schedules.h"
#include "server/game/goods/Mail.h"
#include "server/game/quests/RiddenDecks.h"
#include "server/game/quests/Score.h"
#include "server/game/rankings/Leagues.h"
#include "server/game/rankings/RankingTerm.h"

#include <fmt/format.h>

#include <algorithm>

namespace server {

namespace {

constexpr char UNPAID_TERMS[] = "ranking_terms"; // of the player's notes: by ranking, when the term has begun
constexpr size_t TOP_COUNT = 100;
constexpr int LAST_TOP_RANKER = 3;

Row findRanking(const Call& call, const std::string& id)
{
    return call.tables.find("ranking", id);
}

// Gives an empty row if the player isn't in the list, which callers test for.
Row findOwn(const Call& call, const std::vector<Row>& entries)
{
    const auto own = std::ranges::find(entries, call.player.id, [](const Row& entry) { return entry.text("user_id"); });
    return own == entries.end() ? Row() : *own;
}

Row asUpdate(const Row& row)
{
    return json::object({ { "operation", "update" }, { "data", row.get() } });
}

// By the place among all riders, which moves with anybody's ride. False for a ranking without leagues.
Row updateLeagueStanding(const Call& call, const Row& ranking, const std::vector<Row>& all)
{
    const Row standing = getLeagueStanding(call, ranking);
    // A player without an entry keeps the standing as it is.
    if (const int rank = findOwn(call, all).integer("rank"); rank > 0) {
        standing.set("rank", rank);
        standing.set("next_league_id", findLeagueAt(call, ranking, rank, static_cast<int>(all.size())));
    }
    return standing;
}

// Rewards at the end of a term

Row findPrize(const Call& call, const std::vector<std::string>& rewardIds, int rank)
{
    Row prize;
    for (const std::string& id : rewardIds) {
        const Row reward = call.tables.find("ranking_reward", id);
        const int lastRank = reward.integer("border");
        // The border is the last rank that a reward covers, and the tightest fit wins whatever the
        // order of the ids. With borders of 1, 10 and 100, rank 7 gets the reward of 10, and rank
        // 101 gets none.
        if (rank <= lastRank && (!prize || lastRank < prize.integer("border")))
            prize = reward;
    }
    return prize;
}

// A letter lists each unit by itself.
korvan::JsonPtr listEachUnit(const Row& prize)
{
    const auto units = json::array();
    for (const Row& unit : prize.list("units")) {
        const Row single = json::object({ { "unit_master_id", unit.text("unit_master_id") }, { "level", 1 } });
        // A count of 3 becomes three entries of level 1.
        for (int count = unit.integer("count"); count > 0; --count)
            json::append(units, single.get());
    }
    return units;
}

void payPrize(Call& call, const Row& ranking, const Row& entry)
{
    const Row league = call.tables.find("league_define", entry.text("league_id"));
    // The league in the entry, not the one in the standing, picks the rewards, so the prize fits
    // the league in which the ride was made. Without a league, the ranking's own list applies.
    const Row prize = findPrize(call,
        league ? league.texts("reward_ids") : ranking.texts("ranking_reward_master_id_list"), entry.integer("rank"));
    if (!prize)
        return;
    // No letter holds a bike.
    if (const std::string skin = prize.text("bike_skin_master_id"); !skin.empty())
        give(call, { Good::BikeSkin, 1, skin });
    const Row letter = json::object({ { "title", "The ranking has closed" },
        { "body", fmt::format("You have come in at number {}. Well ridden!", entry.integer("rank")) },
        { "quest_open_key", prize.integer("quest_key") } });
    for (const char* coin : { "sc1", "sc2", "hc" })
        letter.set(coin, prize.integer(coin));
    letter.set("units", listEachUnit(prize));
    letter.set("gacha_tickets", json::deepCopy(prize.value("tickets")));
    postMail(call, letter);
}

void closeTerm(Call& call, const Row& ranking, const RankingTerm& term)
{
    const std::vector<Row> all = term.list();
    const Row own = findOwn(call, all);
    if (!own)
        return;
    // The full list only serves to find the player's group. The entry is then looked up again in
    // the group's list, whose rank decides the prize.
    payPrize(call, ranking, findOwn(call, term.list(own.text("group_id"))));
    // The standing is first brought up to the final list, which settles next_league_id. Only then
    // does the player move there, and rank and total begin again at 0.
    if (const Row standing = updateLeagueStanding(call, ranking, all)) {
        standing.set("league_id", standing.text("next_league_id"));
        standing.set("rank", 0);
        standing.set("total_score", 0);
        call.send(LEAGUE_STANDING, standing);
    }
}

// Nobody watches the clock: a player's first call after the end of a term pays for it.
void closeEndedTerms(Call& call)
{
    const Row unpaid = call.player.notes.object(UNPAID_TERMS);
    // Ended terms are gathered first, as Jansson forbids removing members from an object while it
    // is being walked through.
    std::vector<std::pair<std::string, std::time_t>> ended;
    for (const auto& [id, start] : json::members(unpaid)) {
        const Row ranking = findRanking(call, std::string(id));
        // The stored start is compared with that of the window open now. If 1000 is stored, a
        // window from 1000 means the term still runs, while one from 2000, or none, means it has
        // ended.
        if (findWindow(call.tables, ranking.texts("schedule_ids"), call.now) != json_integer_value(start))
            ended.emplace_back(id, json_integer_value(start));
    }
    for (const auto& [id, start] : ended) {
        // The note goes before the payment, so later calls find nothing left to pay. A ranking
        // that has vanished from the table loses its note without a prize.
        unpaid.erase(id);
        if (const Row ranking = findRanking(call, id))
            closeTerm(call, ranking, RankingTerm(call, ranking, start));
    }
}

// The lists

// With leagues, those who share the player's are the group.
std::string getGroup(const Call& call, const Row& ranking)
{
    return getLeagueStanding(call, ranking).text("league_id");
}

void sendRanking(Call& call, const Row& ranking)
{
    // Opened rather than set, because sendOpenRankings comes here once for each ranking and all of
    // them add to the same two lists. Both exist even if no term is open.
    const Row lists = call.answer.open("ranking");
    for (const char* list : { "list", "top_list" }) {
        if (!lists.has(list))
            lists.set(list, json::array());
    }
    const auto term = RankingTerm::findOpen(call, ranking);
    if (!term)
        return;

    const std::vector<Row> all = term->list();
    for (const Row& entry : term->list(getGroup(call, ranking))) {
        const auto overall =
            std::ranges::find(all, entry.text("user_id"), [](const Row& each) { return each.text("user_id"); });
        // The mark goes by the place among all riders: the first of a small group isn't a top
        // ranker if 3 or more others are ahead overall.
        entry.set("is_top_ranker", overall->integer("rank") <= LAST_TOP_RANKER);
        lists.append("list", asUpdate(entry).get());
    }
    // Without the flag the loop never begins. With it, 250 riders give 100 entries and 40 give 40.
    for (size_t place = 0; ranking.flag("top_ranking") && place < std::min(all.size(), TOP_COUNT); ++place)
        lists.append("top_list", asUpdate(all[place]).get());

    if (const Row standing = updateLeagueStanding(call, ranking, all)) {
        call.send(LEAGUE_STANDING, standing);
        call.answer.set("next_league_list", listNextLeagues(call, ranking, static_cast<int>(all.size())));
    }
}

void answerList(Call& call)
{
    const Row ranking = findRanking(call, call.params.text("ranking_id"));
    require(ranking, BAD_REQUEST, "no such ranking");
    closeEndedTerms(call);
    sendRanking(call, ranking);
}

void sendOpenRankings(Call& call)
{
    closeEndedTerms(call);
    for (const Row& ranking : call.tables.all("ranking")) {
        if (isOnSchedule(call.tables, ranking, call.now))
            sendRanking(call, ranking);
    }
}

void answerDeck(Call& call)
{
    const Row ranking = findRanking(call, call.params.text("ranking_id"));
    require(ranking, BAD_REQUEST, "no such ranking");
    const std::string userId = call.params.text("target_user_id");
    // Set before the search, so a player without a deck yields an empty list instead of a missing
    // one.
    call.answer.set("ranked_deck", json::array());
    const auto term = RankingTerm::findOpen(call, ranking);
    // The fields added below go into a copy and not into the term's stored deck.
    const Row deck = term ? json::deepCopy(term->findDeck(userId)) : Row();
    if (!deck)
        return;
    deck.set("name", call.findPlayer(userId).info().text("name"));
    deck.set("user_id", userId);
    deck.set("ranking_id", ranking.text("id"));
    call.answer.append("ranked_deck", asUpdate(deck).get());
}

// A ride

Row describeRide(const Call& call, const Run& run, const Row& ranking, const Row& deck)
{
    // It is stored twice because closeTerm finds the group by group_id, while payPrize looks up
    // the league by league_id.
    const std::string group = getGroup(call, ranking);
    const Row score = call.params.object("score");
    return json::object({ { "ranking_id", ranking.text("id") }, { "user_id", call.player.id },
        { "name", call.player.info().text("name") }, { "group_id", group }, { "league_id", group },
        { "score", countScore(call, run) }, { "last_challenged_difficulty", run.getDifficulty() },
        { "has_no_damage", score.flag("has_no_damage") }, { "has_no_miss", score.flag("has_no_miss") },
        { "leader_unit_master_id", deck.text("leader_unit_master_id") },
        { "davozi", json::deepCopy(call.player.row("davozi")) } });
}

void payScoreRewards(Call& call, const Row& ranking, int64_t before, int64_t after)
{
    call.answer.set("get_score_reward_ids", json::array());
    for (const std::string& id : ranking.texts("score_reward_master_id_list")) {
        const Row reward = call.tables.find("ranking_reward", id);
        // Pays the borders that this ride has crossed. From 1000 to 3000, a border of 1000 was
        // paid before, while 2000 and 3000 are paid now. As the lower end is the best so far, a
        // border isn't paid twice in a term.
        if (!reward || reward.integer64("border") <= before || reward.integer64("border") > after)
            continue;
        giveAllOrPost(call, reward);
        if (const std::string skin = reward.text("bike_skin_master_id"); !skin.empty())
            give(call, { Good::BikeSkin, 1, skin });
        call.answer.append("get_score_reward_ids", id);
    }
}

// The player's best before and after the ride, and whoever has lost a place to it.
void tellChange(Call& call, const Row& before, const std::vector<Row>& group)
{
    const Row self = call.answer.open("ranking").open("self");
    const Row after = findOwn(call, group);
    self.set("old_score", asUpdate(before).get());
    self.set("new_score", asUpdate(after ? after : before).get());
    const size_t rank = after.integer("rank");
    // Ranks count from 1 and the list from 0, so group[rank] is the rider right behind: at rank 4
    // it is the fifth. The last of the group has nobody there, hence the size check.
    if (after && after.integer("rank") < before.integer("rank") && rank < group.size())
        self.set("other_score", asUpdate(group[rank]).get());
}

void countRide(Call& call, Run& run)
{
    const Row ranking = findRanking(call, run.place.section.text("ranking_master_id"));
    if (!ranking)
        return;
    // The notes hold one start for each ranking, so an ended term must be paid before the new
    // start overwrites it below.
    closeEndedTerms(call);
    if (const auto term = RankingTerm::findOpen(call, ranking);
        term && (run.isWon() || ranking.flag("enable_retire_scoring"))) {
        const std::string group = getGroup(call, ranking);
        const std::vector<Row> others = term->list(group);
        Row before = findOwn(call, others);
        // A newcomer is taken to stand one place behind the last: with 12 others, at 13 with a
        // score of 0. So a first entry also shows as a rise.
        if (!before)
            before = json::object({ { "score", 0 }, { "rank", static_cast<int>(others.size()) + 1 } });

        const Row deck = describeParty(call.player, run.record.object("deck"));
        const Row ride = describeRide(call, run, ranking, deck);
        const int64_t gained = ride.integer64("score") - before.integer64("score");
        // A ride that only equals the best is not entered and pays nothing.
        if (gained > 0) {
            term->enter(ride, deck);
            call.player.notes.open(UNPAID_TERMS).set(ranking.text("id"), int64_t(term->start));
            payScoreRewards(call, ranking, before.integer64("score"), ride.integer64("score"));
            const Row standing = getLeagueStanding(call, ranking);
            // Only the gain is added: a best of 5000 raised to 8000 adds 3000, not 8000.
            standing.set("total_score", standing.integer64("total_score") + gained);
        }
        // The list is fetched anew, as the one above dates from before the ride was entered.
        tellChange(call, before, term->list(group));
    }
    // Sent even if the ride didn't count, so the device still gets the current lists.
    sendRanking(call, ranking);
}

}

Area areaOfRankings()
{
    return {
        .paths = { { "ranking/list", answerList }, { "ranking/user/deck", answerDeck } },
        .onUserData = sendOpenRankings,
        .onQuestEnd = countRide,
        .onAnswer = closeEndedTerms,
    };
}

}
