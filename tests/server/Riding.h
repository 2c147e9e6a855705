/*
 * Builds the parameters of a quest's start and end from a few defaults plus whatever a test wants
 * different, and sends them through a Rider. startOf makes a new start, endOf derives the matching
 * end from it, and ride sends the two in that order. The other helpers read or sum up what a
 * player has, so that tests can compare it.
 */
#pragma once

#include "server/game/quests/QuestBooks.h"
#include "tests/support/Rider.h"

#include <gmock/gmock.h>

// Starts and ends as the battle sends them.
namespace riding {

using server::Good;
using server::Row;
using support::Rider;
namespace json = korvan::json;

inline Row with(const Row& params, std::string_view more)
{
    // The copy keeps the caller's row as it was. The merge isn't deep: an "app_log" in more
    // replaces the whole default "app_log".
    const Row changed = json::deepCopy(params);
    EXPECT_EQ(json_object_update(changed, json::parse(more).get()), 0) << more;
    return changed;
}

inline Row startOf(const std::string& questId, std::string_view more = "{}")
{
    // An inline function has one such counter for the whole program, so the starts of different
    // test files don't share a qsid: "s1", then "s2".
    static int sessions = 0;
    return with(json::object({ { "quest_id", questId }, { "qsid", "s" + std::to_string(++sessions) } }), more);
}

inline Row endOf(const Rider& rider, const Row& start, std::string_view more = "{}")
{
    // The signature is read from this rider's stored info at the time of the call.
    return with(json::object({ { "quest_id", start.text("quest_id") }, { "result_type", "win" },
                    { "quest_reward_signature", rider.look().info().text("quest_reward_signature") },
                    { "app_log", json::object({ { "qsid", start.text("qsid") } }) } }),
        more);
}

// The answer of the end.
inline Rider::Answer ride(const Rider& rider, const Row& start, std::string_view endsWith = "{}")
{
    const auto started = rider.call("quest/start", start);
    EXPECT_EQ(started.getErrorCode(), 0) << start.text("quest_id");
    const auto ended = rider.call("quest/end", endOf(rider, start, endsWith));
    EXPECT_EQ(ended.getErrorCode(), 0) << start.text("quest_id");
    return ended;
}

inline int sumOf(const std::vector<Row>& rows, std::string_view key)
{
    int sum = 0;
    for (const Row& row : rows)
        sum += row.integer(key);
    return sum;
}

inline std::string statusOf(const Rider& rider, const std::string& questId)
{
    return server::findBook(rider.look(), questId).text(server::book::STATUS);
}

// All that is stored of a player.
inline std::string stateOf(const Rider& rider)
{
    const server::Player player = rider.look();
    return json::dump(player.sections.get()) + json::dump(player.notes.get());
}

}
