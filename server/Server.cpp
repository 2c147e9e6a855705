/*
 * Takes each request from the listener and picks who answers by the start of its path: the game,
 * the log, the payment notices or the content folder. A fault held for that path gets in before
 * them and may answer instead. Listener and relay live only from start to stop, while the game,
 * the content and the faults outlast them.
 */
#include "server/Server.h"

#include "server/PaymentNotices.h"
#include "server/http/Listener.h"
#include "server/relay/Relay.h"

#include <fstream>

namespace server {

namespace {

constexpr std::string_view GAME_PREFIX = "/game_client/api/";
constexpr std::string_view CONTENT_PREFIX = "/6.0/";
constexpr std::string_view LOG_PATH = "web/performance_logger";
constexpr std::string_view PAYMENT_PREFIX = "payment/";
constexpr int MOST_TAKEN_RELAY_PORTS = 20;

bool removePrefix(std::string& path, std::string_view prefix)
{
    if (!path.starts_with(prefix))
        return false;
    path.erase(0, prefix.size());
    return true;
}

}

Server::Server(const Settings& settings, Observer observer)
    : game(settings.deployment, settings.dataFolder, settings.stateFile, settings.tablesFolder)
    , logFile(settings.logFile)
    , observer(std::move(observer))
    , paymentSecret(settings.deployment.paymentAppSecret)
    , relayAppId(settings.deployment.relayAppId)
{
}

// Defined here because Listener and Relay are incomplete types in the header.
Server::~Server() = default;

bool Server::start(int wantedPort)
{
    // The request comes by value because route cuts the prefix off its path. The observer
    // therefore sees the shortened path.
    listener = Listener::open(wantedPort, [this](Request request) {
        Response response = route(request);
        if (observer)
            observer(request, response);
        return response;
    });
    if (!listener)
        return false;

    // Asked back from the listener, since the wanted port may be 0 and the relay needs the real
    // number.
    port = listener->getPort();
    relay = Relay::open(port, relayAppId);
    if (relay)
        return true;

    // A number that is free for TCP may still be taken for UDP.
    listener.reset();
    // Only a free choice of port can be tried again; a fixed number fails at once. The twentieth
    // port whose UDP side is taken ends the search.
    return wantedPort == 0 && ++takenRelayPorts < MOST_TAKEN_RELAY_PORTS && start(0);
}

void Server::stop()
{
    relay.reset();
    listener.reset();
}

void Server::serveFolder(const std::filesystem::path& folder)
{
    content.setFolder(folder);
    game.setMaintenanceFile(folder / "maintenance/maintenance.json");
    game.setMasterVersion(content.findMasterVersion());
}

Response Server::route(Request& request)
{
    if (removePrefix(request.path, GAME_PREFIX))
        return answerGameCall(request);

    // "/6.0/payment/a" and "/payment/a" both become "payment/a", so the tests below need only one
    // form.
    if (!removePrefix(request.path, CONTENT_PREFIX))
        removePrefix(request.path, "/");
    return respond(request, [&] {
        if (request.path == LOG_PATH)
            return takeLog(request);
        if (request.path.starts_with(PAYMENT_PREFIX))
            return answerPaymentService(game, paymentSecret, request);
        return content.answer(request);
    });
}

Response Server::answerGameCall(const Request& request)
{
    // Stays true when a fault answers without calling the usual function. The game hasn't seen the
    // request then, so skip must note it; after a usual answer that would note it twice.
    bool isSkipped = true;
    Response response = respond(request, [&] {
        isSkipped = false;
        return game.answer(request);
    });
    if (isSkipped)
        game.skip(request);
    game.seal(response);
    return response;
}

Response Server::respond(const Request& request, const std::function<Response()>& usual)
{
    Fault fault = faults.take(request.path);
    return fault ? fault(request, usual) : usual();
}

Response Server::takeLog(const Request& request)
{
    korvan::JsonPtr log = korvan::json::parse(request.body);
    if (!log)
        return { .status = 400 };

    std::lock_guard lock(logMutex);
    // std::endl flushes, so a failed write shows in the stream's state and becomes a 500.
    if (!logFile.empty() && !(std::ofstream(logFile, std::ios::app) << korvan::json::dump(log) << std::endl))
        return { .status = 500 };
    return { .body = "{}" };
}

}
