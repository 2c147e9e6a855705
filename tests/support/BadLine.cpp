/*
 * Passes UDP packets between callers and one port of this machine, dropping some and holding back
 * the rest. Callers send to the front socket, and each gets a socket of its own towards the far
 * end, so that answers find their way back. One thread does all the receiving and sending; other
 * threads only set the two atomic flags.
 */
#include "tests/support/BadLine.h"

#include "tests/support/LoopbackSocket.h"

#include <algorithm>
#include <array>

#include <poll.h>
#include <sys/socket.h>
#include <unistd.h>

namespace support {

namespace {

constexpr int PATIENCE_MILLISECONDS = 2;

}

BadLine::BadLine(int port, std::chrono::milliseconds delay, Loses loses)
    : farPort(port)
    , delay(delay)
    , loses(std::move(loses))
    , front(openSocket(SOCK_DGRAM))
    , thread(&BadLine::run, this)
{
}

BadLine::~BadLine()
{
    // The thread must have ended before the sockets it polls are closed.
    isStopping = true;
    thread.join();
    close(front);
    for (const auto& [socket, caller] : callers)
        close(socket);
    std::ranges::for_each(oldSockets, close);
}

int BadLine::getPort() const
{
    return getPortOf(front);
}

void BadLine::run()
{
    while (!isStopping) {
        // The old sockets stay open, since queued packets may still leave through them, but they
        // are no longer polled.
        if (isChangingPorts.exchange(false))
            std::ranges::copy(std::views::keys(std::exchange(callers, {})), std::back_inserter(oldSockets));
        std::vector<pollfd> ends{ { front, POLLIN, 0 } };
        for (const auto& [socket, caller] : callers)
            ends.push_back({ socket, POLLIN, 0 });
        // The short wait also bounds how late a due packet or the stop flag is noticed.
        poll(ends.data(), ends.size(), PATIENCE_MILLISECONDS);
        for (const pollfd& end : ends)
            takeFrom(end.fd);
        deliverWhatIsDue();
    }
}

void BadLine::takeFrom(int socket)
{
    std::array<char, 65536> bytes;
    sockaddr_in sender{};
    socklen_t size = sizeof sender;
    const auto receive = [&] {
        return recvfrom(socket, bytes.data(), bytes.size(), MSG_DONTWAIT, reinterpret_cast<sockaddr*>(&sender), &size);
    };
    // Reads until nothing is waiting. An empty datagram has length 0 and is passed on too.
    for (ssize_t length = receive(); length >= 0; length = receive()) {
        const std::string packet(bytes.data(), length);
        if (loses(packet))
            continue;
        if (socket == front)
            onTheWay.push_back({ Clock::now() + delay, getSocketOf(ntohs(sender.sin_port)), farPort, packet });
        else
            onTheWay.push_back({ Clock::now() + delay, front, callers.at(socket), packet });
    }
}

int BadLine::getSocketOf(int callerPort)
{
    const auto known = std::ranges::find(callers, callerPort, &std::pair<const int, int>::second);
    return known != callers.end() ? known->first : callers.emplace(openSocket(SOCK_DGRAM), callerPort).first->first;
}

void BadLine::deliverWhatIsDue()
{
    // Every packet has the same delay, so the queue is in order of time and the first one not yet
    // due ends the loop.
    for (; !onTheWay.empty() && onTheWay.front().due <= Clock::now(); onTheWay.pop_front()) {
        const Packet& packet = onTheWay.front();
        const sockaddr_in target = onThisMachine(packet.toPort);
        sendto(packet.socket, packet.bytes.data(), packet.bytes.size(), 0, reinterpret_cast<const sockaddr*>(&target),
            sizeof target);
    }
}

}
