/*
 * Relays TCP connections to a local port and holds back what passes. One thread does all the work:
 * it accepts connections, reads what arrives, queues it with its due time and sends it on when
 * that has come. `ends` and `onTheWay` have no lock, because only this thread touches them until
 * the destructor has joined it.
 */
#include "tests/support/FarLine.h"

#include "tests/support/LoopbackSocket.h"

#include <algorithm>
#include <array>
#include <vector>

#include <netinet/tcp.h>
#include <poll.h>
#include <sys/socket.h>
#include <unistd.h>

namespace support {

namespace {

constexpr int PATIENCE_MILLISECONDS = 1;

}

FarLine::FarLine(int port, std::chrono::milliseconds roundTrip)
    : farPort(port)
    , roundTrip(roundTrip)
    , front(openSocket(SOCK_STREAM))
{
    // Listening comes before the thread, which polls this socket from its first turn.
    listen(front, SOMAXCONN);
    thread = std::thread(&FarLine::run, this);
}

FarLine::~FarLine()
{
    isStopping = true;
    // The poll's short timeout lets the thread see the flag soon. Sockets are closed only once it
    // no longer uses them.
    thread.join();
    close(front);
    for (const auto& [socket, end] : ends)
        close(socket);
}

int FarLine::getPort() const
{
    return getPortOf(front);
}

void FarLine::run()
{
    while (!isStopping) {
        std::vector<pollfd> watched{ { front, POLLIN, 0 } };
        // `poll` skips a negative descriptor. An ended socket would otherwise report itself
        // readable on every turn.
        for (const auto& [socket, end] : ends)
            watched.push_back({ end.hasEnded ? -1 : socket, POLLIN, 0 });
        poll(watched.data(), watched.size(), PATIENCE_MILLISECONDS);
        for (const pollfd& source : watched) {
            if (source.revents == 0)
                continue;
            if (source.fd == front)
                open();
            else
                takeFrom(source.fd);
        }
        deliverWhatIsDue();
    }
}

// The system opens connections at once, so the round trip that it takes is added to what comes first.
void FarLine::open()
{
    const int near = accept(front, nullptr, nullptr);
    const int far = socket(AF_INET, SOCK_STREAM, 0);
    const sockaddr_in target = onThisMachine(farPort);
    connect(far, reinterpret_cast<const sockaddr*>(&target), sizeof target);
    for (const auto& [socket, other] : { std::pair(near, far), std::pair(far, near) }) {
        const int yes = 1;
        // Without this, the system may hold back small packets and add a delay of its own.
        setsockopt(socket, IPPROTO_TCP, TCP_NODELAY, &yes, sizeof yes);
        ends[socket] = { other, Clock::now() + roundTrip };
    }
}

void FarLine::takeFrom(int socket)
{
    std::array<char, 65536> bytes;
    const ssize_t length = recv(socket, bytes.data(), bytes.size(), MSG_DONTWAIT);
    End& end = ends.at(socket);
    end.hasEnded = length <= 0;
    // With a round trip of 100 ms, bytes read 5 ms after the opening are due at 150 ms, and those
    // read at 300 ms at 350 ms. Packets due at the same time keep their order in the multimap.
    onTheWay.emplace(std::max(Clock::now(), end.openedAt) + roundTrip / 2,
        Packet{ end.other, std::string(bytes.data(), std::max<ssize_t>(length, 0)) });
}

void FarLine::deliverWhatIsDue()
{
    for (; !onTheWay.empty() && onTheWay.begin()->first <= Clock::now(); onTheWay.erase(onTheWay.begin())) {
        const Packet& packet = onTheWay.begin()->second;
        // Only this direction is closed, after the bytes queued before it; answers can still come
        // back.
        if (packet.bytes.empty())
            shutdown(packet.toSocket, SHUT_WR);
        else
            send(packet.toSocket, packet.bytes.data(), packet.bytes.size(), MSG_NOSIGNAL);
    }
}

}
