#pragma once

#include "server/game/state/Player.h"

#include <filesystem>
#include <functional>
#include <map>

namespace server {

class Call;

// Finds and makes players. Those who register start as one of the folders of data/players. The sample riders of
// data/riders.json are players like them, but for the key, and come into the store when a call first asks for them.
class Players {
public:
    // The id of the first player to register; the next ones count on.
    static constexpr int FIRST_ID = 100020;

    // Throws for a mistake in their files.
    explicit Players(const std::filesystem::path& dataFolder);

    // False for an id that is nobody's.
    Player find(const Call& call, const std::string& id) const;

    // The player whom this key has registered for this account; else a new one.
    Player findOrAdd(const Call& call, const std::string& publicKey, const std::string& account) const;

    // To the device of this key, where nobody else is found from now on. The old device is told so when it logs in.
    void move(const Call& call, const Player& player, const std::string& publicKey) const;

    // A new player without a key. `starter` is a folder of data/players.
    Player add(const Call& call, const std::string& starter) const;

    std::vector<std::string> getRiderIds() const;
    // Their rows of data/riders.json, by id. Reading those makes nobody a player.
    const std::map<std::string, Row>& getRiders() const { return riders; }

    // What players who register from now on start as. False when data/players has no such folder.
    bool setStarter(const std::string& name);

    // Changes every player who registers from now on.
    std::function<void(Player&)> prepareNewPlayer;

private:
    void startAs(Call& call, const std::string& starter) const;

    std::map<std::string, std::vector<std::string>> starterFiles; // their texts, in the order of their names
    std::map<std::string, Row> riders;
    std::string usualStarter = "new";
};

}
