/*
 * Plays a player by handing requests to the game service directly, and reads stored state by
 * running work as that player.
 */
#include "tests/support/Rider.h"

namespace support {

namespace json = korvan::json;

int Rider::Answer::getErrorCode() const
{
    // Only the first error counts. Text without a leading number becomes 0, which stands for
    // success.
    return std::atoi(server::Row(json_array_get(value("error_list"), 0)).text("code").c_str());
}

Rider::Rider(LocalServer& server, const std::string& starter)
    : Rider(server.game, server.addPlayer(starter))
{
}

Rider::Answer Rider::call(const std::string& path, const server::Row& params) const
{
    // The version is read anew for each call, so a test may change it between calls.
    const server::Headers current = { { "X-KORVAN-MASTER-VERSION", std::to_string(game.getMasterVersion()) } };
    const server::Response response = game.answerAs(id, { path, true, current, json::dump(params.get()) });
    return { json::parse(response.body), response.status };
}

server::Player Rider::look() const
{
    server::Player found;
    act([&](server::Call& call) { found = call.player; });
    return found;
}

int Rider::count(server::Good good, const std::string& masterId) const
{
    int held = 0;
    act([&](server::Call& call) { held = countHeld(call, good, masterId); });
    return held;
}

}
