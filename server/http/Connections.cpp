/*
 * Finds this process's own TCP connections among its open descriptors, then waits on them or shuts
 * them down. Both public functions go through the same search, which matches the server's port and
 * the client's port.
 */
#include "server/http/Connections.h"

#include "game/base/leadingNumber.h"

#include <netinet/in.h>
#include <poll.h>

#include <filesystem>
#include <vector>

namespace server::connections {

namespace {

// 0 when this isn't a connected socket.
int portOf(int file, decltype(getsockname)& getEnd)
{
    sockaddr_in end{};
    socklen_t size = sizeof end;
    const bool hasEnd = getEnd(file, reinterpret_cast<sockaddr*>(&end), &size) == 0 && end.sin_family == AF_INET;
    return hasEnd ? ntohs(end.sin_port) : 0;
}

std::vector<int> find(int port, int clientPort)
{
    std::vector<int> found;
    for (const auto& entry : std::filesystem::directory_iterator("/proc/self/fd")) {
        const int file = korvan::leadingNumber(entry.path().filename());
        const int itsClientPort = portOf(file, getpeername);
        // A client port of 0 has to be ruled out first: plain files and the listening socket yield
        // it too, and it equals ALL_CLIENTS.
        if (itsClientPort != 0 && (itsClientPort == clientPort || clientPort == ALL_CLIENTS)
            && portOf(file, getsockname) == port)
            found.push_back(file);
    }
    return found;
}

}

void waitForHangUp(int port, int clientPort)
{
    for (int connection : find(port, clientPort)) {
        pollfd watched = { connection, POLLRDHUP, 0 };
        poll(&watched, 1, -1);
    }
}

void cut(int port, int clientPort)
{
    // The descriptor is shut down but not closed, because it still belongs to the library.
    for (int connection : find(port, clientPort))
        shutdown(connection, SHUT_RDWR);
}

}
