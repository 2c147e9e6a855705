#pragma once

#include <netinet/in.h>

// Sockets of this machine alone, for lines that a test puts between two programs.
namespace support {

sockaddr_in onThisMachine(int port);

// On a port that was free. The type is SOCK_STREAM or SOCK_DGRAM.
int openSocket(int type);

int getPortOf(int socket);

}
