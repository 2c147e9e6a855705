/*
 * Keeps the entries and decks of one run of a ranking in a stored record. Its key joins the
 * ranking's id and the start of the window, so a new window begins with a new record, which the
 * constructor fills with sample riders. enter replaces a player's entry, list sorts and numbers
 * copies of the entries, and findDeck tells what a rider rode with.
 */
#include "server/game/rankings/RankingTerm.h"

#include "server/game/Schedules.h"
#include "server/game/goods/Units.h"
#include "server/game/quests/RiddenDecks.h"
#include "server/game/rankings/Leagues.h"
#include "server/game/state/Riders.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>

namespace server {

namespace {

constexpr char ENTRIES[] = "entries";
constexpr char DECKS[] = "decks";

// From below a first try to above a good one.
constexpr double LOWEST_SAMPLE_SCORE = 2000;
constexpr double SAMPLE_STEP = 1.12;

}

std::optional<RankingTerm> RankingTerm::findOpen(const Call& call, const Row& ranking)
{
    const auto start = findWindow(call.tables, ranking.texts("schedule_ids"), call.now);
    return start ? std::optional<RankingTerm>(std::in_place, call, ranking, *start) : std::nullopt;
}

RankingTerm::RankingTerm(const Call& call, const Row& ranking, std::time_t start)
    : start(start)
    , call(call)
    , record(call.store.open("ranking_term", fmt::format("{} {}", ranking.text("id"), start)))
{
    if (!record.has(ENTRIES))
        addSampleRiders(ranking);
}

void RankingTerm::addSampleRiders(const Row& ranking) const
{
    const std::map<std::string, Row>& riders = call.world.players.getRiders();
    int rank = static_cast<int>(riders.size());
    for (const auto& [id, rider] : riders) {
        const std::string league = findLeagueAt(call, ranking, rank, static_cast<int>(riders.size()));
        // The first rider takes the last place, and each next one stands a place higher with 12
        // percent more: three riders get 2000, 2240 and 2508. The league above needs the same
        // rank, so it is found before rank-- moves on.
        const double score = LOWEST_SAMPLE_SCORE * std::pow(SAMPLE_STEP, static_cast<int>(riders.size()) - rank--);
        // Each sample rider needs a deck with at least one unit, as front is taken unchecked.
        enter(json::object({ { "ranking_id", ranking.text("id") }, { "user_id", id }, { "name", rider.text("name") },
                  { "group_id", league }, { "league_id", league }, { "score", static_cast<int64_t>(score) },
                  { "leader_unit_master_id", rider.texts("deck").front() },
                  { "davozi", json::object({ { "is_connected_davozi", rider.flag("davozi") } }) } }),
            {});
    }
}

std::vector<Row> RankingTerm::list(const std::string& groupId) const
{
    std::vector<Row> entries;
    for (const Row& entry : record.list(ENTRIES)) {
        // An empty group id takes in everyone. The entries are copied, as the ranks set below must
        // not reach the record.
        if (groupId.empty() || entry.text("group_id") == groupId)
            entries.push_back(json::deepCopy(entry));
    }
    // Equal scores stay in the order of entry and still get different ranks: 900, 900 and 700
    // become 1, 2 and 3.
    std::ranges::stable_sort(entries, std::greater(), [](const Row& entry) { return entry.integer64("score"); });
    for (int rank = 0; const Row& entry : entries) {
        entry.set("rank", ++rank);
        renewName(call, entry);
    }
    return entries;
}

Row RankingTerm::findDeck(const std::string& userId) const
{
    if (const Row ridden = record.object(DECKS).object(userId))
        return ridden;
    // Sample riders are entered without a deck, so their current one is described. Another player
    // without a stored deck gets a false Row.
    const bool isSample = call.world.players.getRiders().contains(userId);
    const Player rider = isSample ? call.findPlayer(userId) : Player();
    return rider ? describeParty(rider, getCurrentDeck(rider)) : Row();
}

void RankingTerm::enter(const Row& entry, const Row& deck) const
{
    const auto entries = json::array();
    for (const Row& each : record.list(ENTRIES)) {
        // The player's former entry is left out whatever its score was, as scores aren't compared
        // here.
        if (each.text("user_id") != entry.text("user_id"))
            json::append(entries, each.get());
    }
    json::append(entries, entry.get());
    record.set(ENTRIES, entries);
    // Without a new deck, one stored earlier stays.
    if (deck)
        record.open(DECKS).set(entry.text("user_id"), deck.get());
}

}
