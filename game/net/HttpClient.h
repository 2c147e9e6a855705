#pragma once

#include "engine/dispatch/Queue.h"
#include "game/net/HttpRequest.h"

#include <functional>
#include <memory>

namespace korvan {

// Sends requests one at a time, in the order they were handed in, and reports each on the main queue. One that is no
// call to the game server may go by another queue, where it neither waits for those nor holds them up.
class HttpClient {
public:
    using Callback = std::function<void(std::shared_ptr<HttpRequest>)>;

    static HttpClient* getInstance();

    // Exactly one of the callbacks runs, unless it is empty. A null request does nothing.
    void sendRequestAsync(std::shared_ptr<HttpRequest> request, Callback onSuccess, Callback onFailure,
        engine::Queue& queue = getRequestQueue());

    // The same, but the transfer blocks the calling thread.
    void sendRequestSync(std::shared_ptr<HttpRequest> request, Callback onSuccess, Callback onFailure);

    // sendRequestAsync with callbacks that receive the request under its own type, so that they need no cast.
    template <class Request>
    void send(std::shared_ptr<Request> request, std::type_identity_t<std::function<void(Request&)>> onSuccess,
        std::type_identity_t<std::function<void(Request&)>> onFailure, engine::Queue& queue = getRequestQueue())
    {
        sendRequestAsync(std::move(request), untyped(std::move(onSuccess)), untyped(std::move(onFailure)), queue);
    }

private:
    static engine::Queue& getRequestQueue() { return engine::serialQueue("Request Queue"); }

    template <class Request>
    static Callback untyped(std::function<void(Request&)> callback)
    {
        if (!callback)
            return nullptr;
        return [callback](std::shared_ptr<HttpRequest> request) { callback(static_cast<Request&>(*request)); };
    }
};

}
