#pragma once

#include "engine/base/Calendar.h"
#include "game/base/Deployment.h"
#include "server/game/Call.h"

#include <mutex>

namespace server {

// The game server: checks a call, answers it by an area's path or from a file, and signs the answer. One call is
// carried out at a time, as one transaction; every member is safe to use from any thread.
class GameService {
public:
    // Throws std::runtime_error for a state file that can't be used, and for a mistake in the data folder.
    GameService(korvan::Deployment secrets, const std::filesystem::path& dataFolder,
        const std::filesystem::path& stateFile, const std::filesystem::path& tablesFolder);

    // Checks by its signatures whose the call is. One that is sent again because its answer was lost isn't carried out
    // twice: it gets the same answer.
    Response answer(const Request& request);

    // Carries out a call that nobody has signed, as that player's.
    Response answerAs(const std::string& playerId, const Request& request);

    // For a call that was answered in the game's place: the client may name it in the next one.
    void skip(const Request& request);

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
    std::time_t now() const { return engine::secondsSince1970() + clockOffset; }
    int findOutdatedCode(const Request& request) const;
    Call makeCall(const Request& request);
    int identify(Call& call); // the code to refuse it with; 0 also for somebody who has not registered
    Response answerAnew(Call& call, int refusalCode);
    void carryOut(Call& call, int refusalCode);
    void answerFromFile(Call& call) const;
    void continueChain(const Call& call, const Response& response, bool isRepeated);
    static void noteVisit(const Call& call);
    Response save(const Response& response);

    const korvan::Deployment secrets;
    std::map<std::string, std::string> fixedAnswers;
    mutable std::mutex mutex;
    World world;
    long long masterVersion = 0;
    std::string requiredClientVersion = "0";
    std::time_t clockOffset = 0;
};

}
