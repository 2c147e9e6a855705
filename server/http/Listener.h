#pragma once

#include "server/http/Exchange.h"

#include <functional>
#include <memory>
#include <thread>

namespace server {

// Speaks HTTP on a loopback port, on threads of its own, for as long as it lives.
class Listener {
public:
    // Receives the request with the whole path of its URL. Called from several threads at once.
    using Handler = std::function<Response(Request)>;

    // Port 0 takes any free one. Null when the port is taken.
    static std::unique_ptr<Listener> open(int port, Handler handler);

    // Hangs up on every client at once.
    ~Listener();

    int getPort() const { return port; }

private:
    class Http;

    Listener(std::unique_ptr<Http> bound, int boundPort);

    std::unique_ptr<Http> http;
    int port;
    std::thread thread;
};

}
