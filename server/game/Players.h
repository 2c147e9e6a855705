#pragma once

#include "server/game/Player.h"

#include <ctime>
#include <filesystem>
#include <functional>
#include <map>

namespace server {

// All players, in memory and, when a state file is named, between runs.
class Players {
public:
    // The id of the first player to register; the next ones count on.
    static constexpr int FIRST_ID = 100020;

    Players(const std::filesystem::path& newPlayerFile, std::filesystem::path stateFile);

    Player* find(const std::string& id);

    // The player whom this key has registered for this account; else a new one, with the rows of the new-player file.
    Player& findOrAdd(const std::string& publicKey, const std::string& account, std::time_t now);

    // False when the state file could not be written; the old one then stands.
    bool save() const;

    // Changes what every player who registers from now on starts with.
    std::function<void(Player&)> prepareNewPlayer;

private:
    std::string newPlayerText;
    std::filesystem::path stateFile;
    std::map<std::string, Player> byId;
};

}
