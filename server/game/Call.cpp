/*
 * Builds the answer of one call from the player's rows, as update and delete entries in one array
 * per section.
 */
#include "server/game/Call.h"

namespace server {

Call::Call(World& world, const Request& request, Row params, std::time_t now)
    : world(world)
    , request(request)
    , params(std::move(params))
    , now(now)
{
}

Call Call::onBehalfOf(Player other) const
{
    Call theirs(world, request, params, now);
    theirs.player = std::move(other);
    return theirs;
}

bool Call::chance(double percent) const
{
    // Draws whole hundredths of a percent: a chance of 0.5 wins on a draw of 50 or less out of
    // 10000.
    constexpr int STEPS_PER_PERCENT = 100;
    return random.getRandomInt(1, 100 * STEPS_PER_PERCENT) <= percent * STEPS_PER_PERCENT;
}

void Call::send(std::string_view section)
{
    // The section appears as an empty array even if the player has no rows in it.
    if (!answer.has(section))
        answer.set(section, json::array());
    for (const Row& row : player.rows(section))
        send(section, row);
}

void Call::send(std::string_view section, const Row& row)
{
    if (sent.emplace(section, row.get()).second)
        answer.append(section, json::object({ { "operation", "update" }, { "data", row.get() } }));
}

void Call::sendDeletion(std::string_view section, const Row& row)
{
    answer.append(section, json::object({ { "operation", "delete" }, { "data", row.get() } }));
}

}
