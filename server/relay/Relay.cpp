/*
 * Runs a switchboard on one thread, which alone touches the lobbies and rooms, so these need no
 * locks. Each round handles the incoming packets, tidies up and waits for more.
 */
#include "server/relay/Relay.h"

#include "server/relay/Switchboard.h"

namespace server {

using relay::wire::Socket;

namespace {
constexpr std::chrono::seconds LONGEST_FAREWELL{ 1 };
}

std::unique_ptr<Relay> Relay::open(int port, const std::string& applicationId)
{
    auto socket = Socket::open({ .loopbackPort = port,
        .mostPeers = Switchboard::MOST_CLIENTS,
        .mostPacketBytes = relay::wire::REQUEST_LIMITS.bytes });
    return std::unique_ptr<Relay>(socket ? new Relay(std::move(socket), applicationId) : nullptr);
}

// The thread is the last member, so the socket and isStopping exist before run uses them.
Relay::Relay(std::unique_ptr<Socket> socket, const std::string& applicationId)
    : socket(std::move(socket))
    , thread(&Relay::run, this, applicationId)
{
}

Relay::~Relay()
{
    // Set before the wake, or the thread could find it still false and wait again.
    isStopping = true;
    socket->wake();
    thread.join();
}

void Relay::run(const std::string& applicationId)
{
    Switchboard switchboard(*socket, applicationId);
    const Socket::Handler take = std::bind_front(&Switchboard::take, &switchboard);
    while (!isStopping) {
        socket->pump(take);
        switchboard.tidy();
        socket->wait();
    }
    switchboard.closeLobbies();
    socket->closeAll(LONGEST_FAREWELL);
}

}
