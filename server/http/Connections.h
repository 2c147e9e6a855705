#pragma once

// The HTTP library keeps its connections to itself, but each is an open file of this process. A client is known by the
// port at its own end.
namespace server::connections {

constexpr int ALL_CLIENTS = 0;

void waitForHangUp(int port, int clientPort);
void cut(int port, int clientPort);

}
