#pragma once

#include "game/base/Random.h"
#include "server/game/Refusal.h"
#include "server/game/Tables.h"
#include "server/game/state/Players.h"
#include "server/game/state/Store.h"

#include <set>

namespace server {

// What all calls work on.
struct World {
    Tables tables;
    Players players;
    Store store;
    korvan::Random random;
    Tables ownTables; // data/tables: what the master data leaves to the server
    std::filesystem::path maintenanceFile = {}; // the content host's, which lists closed features
};

// One game call as the function of its path sees it: what was asked, by whom, and the answer in the making. What it
// changes is kept when the function returns, and dropped when it refuses.
class Call {
public:
    Call(World& world, const Request& request, Row params, std::time_t now);

    // The same request as another player's, with an answer of its own: for giving to somebody else.
    Call onBehalfOf(Player other) const;

    // False for an id that is nobody's.
    Player findPlayer(const std::string& id) const { return world.players.find(*this, id); }

    // True in so many of a hundred draws.
    bool chance(double percent) const;

    // Sends all of the player's rows of a section, or one row, as updates. A row goes out once, and as it is when the
    // call ends.
    void send(std::string_view section);
    void send(std::string_view section, const Row& row);
    void sendDeletion(std::string_view section, const Row& row);

    World& world;
    Tables& tables = world.tables;
    Store& store = world.store; // for what players share
    korvan::Random& random = world.random;
    const Request& request;
    const Row params;
    const std::time_t now;
    Player player; // false only on a path that is open to anyone
    const Row answer = json::object();
    std::string signedText; // what the call's signature must be made over
    int outdatedCode = 0; // what the client must update first, as an error code; 0 for nothing

private:
    std::set<std::pair<std::string, json_t*>> sent;
};

}
