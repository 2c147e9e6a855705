#pragma once

#include "game/base/Deployment.h"
#include "server/game/Players.h"
#include "server/game/Tables.h"
#include "server/http/Exchange.h"

#include <mutex>

namespace server {

class Call;

// Who has sent a game call, as far as its signatures tell.
struct Caller {
    std::string playerId = {}; // "" for somebody who has not registered
    int refusalCode = 0; // not 0: the call claims to be a player's, but its signature or its chain is wrong
};

// The game server: checks a call, answers it from the table of paths or from a file, and signs the answer. One call
// is carried out at a time; every member is safe to use from any thread.
class GameService {
public:
    GameService(korvan::Deployment secrets, const std::filesystem::path& dataFolder,
        const std::filesystem::path& stateFile, const std::filesystem::path& tablesFolder);

    // Verifies the call's signature and, when it follows the player's last one, moves the chain on.
    Caller identify(const Request& request);

    Response answer(const Request& request, const Caller& caller);

    // Adds the clock, the versions and the signature of the body, where the answer has none yet.
    void seal(Response& response) const;

    // A client that names another version is told to update; 0 accepts any.
    void setMasterVersion(long long version);

    // A client whose dotted version is lower is told to update.
    void setRequiredClientVersion(std::string version);

    // Sets the server's clock, which runs on from there.
    void setTime(std::time_t time);

    void withPlayers(const std::function<void(Players&)>& use);

private:
    std::time_t now() const { return std::time(nullptr) + clockOffset; }
    std::string signedTextOf(const Request& request) const;
    int findOutdatedCode(const Request& request) const;
    void answerFromFile(Call& call) const;

    const korvan::Deployment secrets;
    std::map<std::string, std::string> fixedAnswers;
    mutable std::mutex mutex;
    Tables tables;
    Players players;
    long long masterVersion = 0;
    std::string requiredClientVersion = "0";
    std::time_t clockOffset = 0;
};

}
