#pragma once

#include "server/Server.h"

namespace support {

// The local server on a free loopback port, with the deployment settings pointed at it.
//
//     LocalServer server;
//     server.serveFolder(folder);                          // masterdata/..., assets/..., maintenance/...
//     server.script("assets/*", fault::cut(), 2);          // the next two downloads break off
//     server.script("quest/start", fault::error(10380101));
//     server.script("time", fault::answer(R"({"cs_code": [{"code": 1}]})"));
//     ...
//     EXPECT_EQ(server.arrivals("assets/*").size(), 3u);
//
// Paths are written without their service's prefix. The faults are listed in server/Faults.h; versions, the clock
// and the seed are set through `game`.
class LocalServer {
public:
    // A request that arrived, and the HTTP status it was given.
    struct Arrival : server::Request {
        int status = 0;

        korvan::JsonPtr params() const { return korvan::json::parse(body); }
    };

    // With a file, the players outlive the server.
    explicit LocalServer(const std::filesystem::path& stateFile = {});

    // "http://127.0.0.1:<port>/6.0/" followed by the path.
    std::string contentUrl(const std::string& path = "") const;

    void serveFolder(const std::filesystem::path& folder) { instance.serveFolder(folder); }

    // `pattern` is a path, or the start of paths followed by "*".
    void script(std::string pattern, server::Fault fault, int times = server::Faults::ALWAYS, int every = 1);
    void behave() { instance.faults.clear(); }

    // Nobody listens on the port in between.
    void goAway() { instance.stop(); }
    void comeBack();

    // What players who register from now on start as: a folder of server/data/players.
    void startAs(const std::string& starter);

    // The id of another player, without a device. Add the test's own first, who is expected to have the first id.
    std::string addPlayer(const std::string& starter = "settled");

    // Changes the rows of the first player to register: at once when there is one, else when that player registers.
    void editPlayer(const std::function<void(server::Player&)>& edit);

    // In the order in which they were answered.
    std::vector<Arrival> arrivals(std::string_view pattern = "*") const;

private:
    mutable std::mutex mutex;
    std::vector<Arrival> arrived;
    server::Server instance;

public:
    server::GameService& game = instance.game;
};

namespace fault = server::fault;

}
