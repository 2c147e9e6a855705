#pragma once

#include "engine/relay/wire/Socket.h"

#include <atomic>
#include <thread>

namespace server {

// Rooms for the games of one machine, on a loopback UDP port. It knows nothing of the game, keeps nothing on disk, and
// works on a thread of its own for as long as it lives.
class Relay {
public:
    // Port 0 takes any free one. Null when the port is taken.
    static std::unique_ptr<Relay> open(int port, const std::string& applicationId);
    ~Relay();

    int getPort() const { return socket->getPort(); }

private:
    Relay(std::unique_ptr<relay::wire::Socket> socket, const std::string& applicationId);
    void run(const std::string& applicationId);

    std::unique_ptr<relay::wire::Socket> socket;
    std::atomic<bool> isStopping = false;
    std::thread thread;
};

}
