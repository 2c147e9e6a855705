#pragma once

#include "server/game/goods/Goods.h"
#include "tests/support/LocalServer.h"

namespace support {

// A player of a LocalServer who has no device: the calls go straight to the game service, unsigned. For tests of the
// server's paths, and for the others in a room or a raid.
class Rider {
public:
    struct Answer : server::Row {
        int status = 0;

        // 0 for a call that went through.
        int getErrorCode() const;
    };

    explicit Rider(LocalServer& server, const std::string& starter = "settled");

    // One who is in the server's state already.
    static Rider withId(LocalServer& server, std::string id) { return { server.game, std::move(id) }; }

    Answer call(const std::string& path, const server::Row& params = server::json::object()) const;

    // Carries `work` out as a call of this player.
    void act(const std::function<void(server::Call&)>& work) const { game.act(id, work); }

    // A copy of what the server has stored.
    server::Player look() const;
    int count(server::Good good, const std::string& masterId = "") const;

    server::GameService& game;
    const std::string id;

private:
    Rider(server::GameService& game, std::string id)
        : game(game)
        , id(std::move(id))
    {
    }
};

}
