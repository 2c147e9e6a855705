#pragma once

#include "server/ContentHost.h"
#include "server/Faults.h"
#include "server/game/GameService.h"

#include <memory>

namespace server {

class Listener;
class Relay;

// The game server, the content host and the log host on one loopback port, and the relay on the UDP port of that
// number.
class Server {
public:
    struct Settings {
        korvan::Deployment deployment;
        std::filesystem::path dataFolder; // server/data: the players to start as, the sample riders, fixed answers
        std::filesystem::path stateFile = {}; // keeps the players between runs; without one they live in memory
        std::filesystem::path logFile = {}; // takes the uploaded logs, one a line; without one they are dropped
        std::filesystem::path tablesFolder = {}; // the builder's "tables"; without them there are no rewards
    };

    // Sees every exchange just before its answer leaves, on the connection's thread.
    using Observer = std::function<void(const Request&, const Response&)>;

    // Throws std::runtime_error for a state file that can't be used, and for a mistake in the data folder.
    explicit Server(const Settings& settings, Observer observer = nullptr);
    ~Server();

    // Port 0 takes any free one. False when the port is taken.
    bool start(int wantedPort);

    // The players and everything else stay for the next start.
    void stop();

    int getPort() const { return port; }

    // Serves this folder as the content host, and announces the newest master data in it.
    void serveFolder(const std::filesystem::path& folder);

    GameService game;
    Faults faults;

private:
    Response route(Request& request);
    Response answerGameCall(const Request& request);
    Response respond(const Request& request, const std::function<Response()>& usual);
    Response takeLog(const Request& request);

    ContentHost content;
    std::filesystem::path logFile;
    std::mutex logMutex;
    Observer observer;
    int port = 0;
    std::string paymentSecret;
    std::unique_ptr<Listener> listener; // after all that its threads read
    std::string relayAppId;
    int takenRelayPorts = 0;
    std::unique_ptr<Relay> relay;
};

}
