#pragma once

#include "engine/base/Calendar.h"
#include "game/base/Deployment.h"
#include "server/game/Call.h"

#include <mutex>

namespace server {

// Who has sent a game call, as far as its signatures tell.
struct Caller {
    std::string playerId = {}; // "" for somebody who has not registered
    int refusalCode = 0; // not 0: the call claims to be a player's, but its signature or its chain is wrong
    bool hasLostAnswer = false; // of the call before this one
};

// The game server: checks a call, answers it by an area's path or from a file, and signs the answer. One call is
// carried out at a time, as one transaction; every member is safe to use from any thread.
class GameService {
public:
    // Throws std::runtime_error for a state file that can't be used.
    GameService(korvan::Deployment secrets, const std::filesystem::path& dataFolder,
        const std::filesystem::path& stateFile, const std::filesystem::path& tablesFolder);

    // Verifies the call's signature and, when it follows the player's last one, moves the chain on.
    Caller identify(const Request& request);

    // A call that is sent again because its answer was lost isn't carried out twice: it gets the same answer.
    Response answer(const Request& request, const Caller& caller);

    // Adds the clock, the versions and the signature of the body, where the answer has none yet.
    void seal(Response& response) const;

    // A client that names another version is told to update; 0 accepts any.
    void setMasterVersion(long long version);
    long long getMasterVersion() const;

    // A client whose dotted version is lower is told to update.
    void setRequiredClientVersion(std::string version);

    // The content host's list of closed features. It is read whenever it matters.
    void setMaintenanceFile(std::filesystem::path file);

    // Sets the server's clock, which runs on from there.
    void setTime(std::time_t time);
    void advanceTime(std::time_t seconds);

    // What players who register from now on start as. False when data/players has no such folder.
    bool setStarter(const std::string& name);

    // From here on the same calls get the same draws.
    void seed(uint32_t number);

    // Carries `work` out as a call of that player, or of nobody for "". A Refusal is thrown on.
    void act(const std::string& playerId, const std::function<void(Call&)>& work);

private:
    // The signature of a player's last call, and the one that it named, which a client that lost the answer names
    // again. On another device the player begins a new one.
    struct Chain {
        std::string last;
        std::string earlier;
        std::string publicKey;
    };

    // A player's last call that was carried out.
    struct Done {
        std::string path;
        std::string bodyDigest; // the body may hold a password
        std::string answer;
    };

    std::time_t now() const { return engine::secondsSince1970() + clockOffset; }
    std::string signedTextOf(const Request& request) const;
    int findOutdatedCode(const Request& request) const;
    Chain& getChain(const Player& player);
    void storeChain(const std::string& playerId);
    Response carryOut(const Request& request, const Caller& caller);
    Response answerAnew(const Request& request, const Caller& caller);
    void answerFromFile(Call& call) const;

    const korvan::Deployment secrets;
    std::map<std::string, std::string> fixedAnswers;
    mutable std::mutex mutex;
    World world;
    std::map<std::string, Done> lastDone; // by player
    std::map<std::string, Chain> chains; // they move on also when a call is refused or can't be saved
    long long masterVersion = 0;
    std::string requiredClientVersion = "0";
    std::time_t clockOffset = 0;
};

}
