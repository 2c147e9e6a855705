/*
 * Runs the game server inside the test and keeps a record of what it was asked. The constructor
 * starts the server first and then installs a deployment naming the port it got, so the game's own
 * endpoints lead here. The server's callback and the readers of the record share it under one
 * mutex. Scripted faults go to the server's fault list, while changes to players run as calls of
 * the game service.
 */
#include "tests/support/LocalServer.h"

#include "desktop/Folders.h"

#include <stdexcept>

namespace support {

namespace {

server::Server::Settings localSettings(const std::filesystem::path& stateFile = {})
{
    const std::filesystem::path folder = desktop::projectFolder() / "server";
    return { .deployment = korvan::Deployment::read(folder / "deployment.json").value(),
        .dataFolder = folder / "data",
        .stateFile = stateFile,
        .tablesFolder = desktop::builtContentFolder() / "tables" };
}

}

LocalServer::LocalServer(const std::filesystem::path& stateFile)
    : instance(localSettings(stateFile), [this](const server::Request& request, const server::Response& response) {
        std::lock_guard lock(mutex);
        arrived.push_back({ request, response.status });
    })
{
    // Port 0 lets the system choose a free port. The number is known only once this has succeeded,
    // so the deployment is rewritten after it.
    if (!instance.start(0))
        throw std::runtime_error("no free port for the local server");

    startAs("graduate");
    korvan::Deployment deployment = localSettings().deployment;
    deployment.gameHost = deployment.contentHost = deployment.relayHost =
        "127.0.0.1:" + std::to_string(instance.getPort());
    korvan::Deployment::install(deployment);
}

std::string LocalServer::contentUrl(const std::string& path) const
{
    return korvan::Deployment::current().getContentEndpoint() + path;
}

void LocalServer::script(std::string pattern, server::Fault fault, int times, int every)
{
    instance.faults.add(std::move(pattern), std::move(fault), times, every);
}

void LocalServer::comeBack()
{
    // The old port is asked for again, because the installed deployment still names it.
    if (!instance.start(instance.getPort()))
        throw std::runtime_error("the local server's port was taken while it was away");
}

void LocalServer::editPlayer(const std::function<void(server::Player&)>& edit)
{
    game.act(std::to_string(server::Players::FIRST_ID), [&edit](server::Call& call) {
        if (call.player)
            return edit(call.player);

        server::Players& players = call.world.players;
        // Nobody has registered yet, so the edit waits in the hook. The earlier hook is wrapped,
        // not replaced: after two edits, the first still runs before the second. The edit is
        // captured by value, since the hook runs after this function has returned.
        players.prepareNewPlayer = [earlier = players.prepareNewPlayer, edit](server::Player& player) {
            if (earlier)
                earlier(player);
            edit(player);
        };
    });
}

void LocalServer::startAs(const std::string& starter)
{
    if (!game.setStarter(starter))
        throw std::runtime_error("server/data/players has no " + starter);
}

std::string LocalServer::addPlayer(const std::string& starter)
{
    std::string id;
    game.act("", [&](server::Call& call) { id = call.world.players.add(call, starter).id; });
    return id;
}

std::vector<LocalServer::Arrival> LocalServer::arrivals(std::string_view pattern) const
{
    // The result is a copy made under the lock, so a test can go through it while further requests
    // arrive.
    std::lock_guard lock(mutex);
    std::vector<Arrival> matching;
    for (const Arrival& arrival : arrived) {
        if (server::Faults::matches(pattern, arrival.path))
            matching.push_back(arrival);
    }
    return matching;
}

}
