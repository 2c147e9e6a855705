/*
 * Makes runs from a request or from the player's notes, and keeps the list of rides there with the
 * newest at the end. A described run is in no list until store appends it. The lookups read that
 * list from its end, so they rely on this order, and a record counts as open as long as it has no
 * "answer".
 */
#include "server/game/quests/Run.h"

#include <ranges>

namespace server {

namespace {

constexpr int NO_SUCH_RUN = 10390101;
constexpr int WRONG_REWARD_SIGNATURE = 10390102;
constexpr char RUNS[] = "runs";

}

bool isGuestIn(const Row& record, const Player& player)
{
    return record.has("host") && record.text("host") != player.id;
}

// The place is looked up through getQuestId, which reads the record, so the record has to be
// declared, and thus initialised, before it.
Run::Run(Tables& tables, Row stored)
    : record(std::move(stored))
    , place(findQuest(tables, getQuestId(), record.text("section_id")))
{
}

Run Run::describe(const Call& call)
{
    Run run(call.tables,
        json::object({
            { "qsid", call.params.text("qsid") },
            { "quest_id", call.params.text("quest_id") },
            { "section_id", call.params.text("section_id") },
            { "difficulty", std::max(call.params.integer("difficulty"), 0) },
        }));
    require(run.place.quest, BAD_REQUEST, "no such quest");
    return run;
}

Run Run::findNamed(const Call& call)
{
    const std::vector<Row> records = call.player.notes.list(RUNS);
    // Goes from the newest to the oldest, so that the latest ride of a quest is the one that ends.
    for (const Row& record : records | std::views::reverse) {
        // The tutorial and the openings start without a session id, and make one up later.
        const bool isSession = record.text("qsid").empty() || record.text("qsid") == call.params.text("app_log.qsid");
        if (!isSession || record.text("quest_id") != call.params.text("quest_id"))
            continue;
        // The first match decides: a wrong signature refuses at once, and older rides of the quest
        // aren't tried.
        require(call.params.text("quest_reward_signature") == record.text("signature"), WRONG_REWARD_SIGNATURE,
            "not the signature of this run");
        return Run(call.tables, record);
    }
    refuse(NO_SUCH_RUN, "no such run was started");
}

Row Run::findOpen(const Player& player)
{
    const std::vector<Row> records = player.notes.list(RUNS);
    return records.empty() || records.back().has("answer") ? Row() : records.back();
}

void Run::store(const Player& player) const
{
    // A late start of a room that the player has left may name them, so each host only replaces a ride of their own.
    const auto isReplaced = [&](const Row& earlier) {
        // An own start clears the whole list. As a guest, the player loses finished rides as a
        // guest and rides with the same host, while an own run stays where findNamed can find it.
        const bool isOver = isGuestIn(earlier, player) && earlier.has("answer");
        return !isGuestIn(record, player) || isOver || earlier.text("host") == record.text("host");
    };
    auto kept = json::array();
    for (const Row& earlier : player.notes.list(RUNS)) {
        if (!isReplaced(earlier))
            json::append(kept, earlier.get());
    }
    json::append(kept, record.get());
    player.notes.set(RUNS, kept);
}

Row Run::findTerms(Tables& tables) const
{
    return place.isMemory() ? tables.find("questmemory", getQuestId()) : place.quest;
}

Row Run::findDifficulty(Tables& tables) const
{
    return tables.find("quest_difficulty", place.quest.text("quest_difficulty_master_id"))
        .object("difficulty." + std::to_string(getDifficulty()));
}

}
