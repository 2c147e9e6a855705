/*
 * Opens sockets bound to the loopback address and tells which port the system gave them.
 */
#include "tests/support/LoopbackSocket.h"

namespace support {

sockaddr_in onThisMachine(int port)
{
    sockaddr_in address{};
    address.sin_family = AF_INET;
    address.sin_port = htons(static_cast<uint16_t>(port));
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    return address;
}

int openSocket(int type)
{
    const int opened = socket(AF_INET, type, 0);
    // Binding to port 0 makes the system pick a free port, which getPortOf can then read back from
    // the socket.
    const sockaddr_in any = onThisMachine(0);
    bind(opened, reinterpret_cast<const sockaddr*>(&any), sizeof any);
    return opened;
}

int getPortOf(int socket)
{
    sockaddr_in address{};
    socklen_t size = sizeof address;
    getsockname(socket, reinterpret_cast<sockaddr*>(&address), &size);
    return ntohs(address.sin_port);
}

}
