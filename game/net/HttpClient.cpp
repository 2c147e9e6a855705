#include "game/net/HttpClient.h"

namespace korvan {

HttpClient* HttpClient::getInstance()
{
    static HttpClient instance;
    return &instance;
}

void HttpClient::sendRequestAsync(
    std::shared_ptr<HttpRequest> request, Callback onSuccess, Callback onFailure, engine::Queue& queue)
{
    queue.async([this, request = std::move(request), onSuccess = std::move(onSuccess),
                    onFailure = std::move(onFailure)]() mutable {
        sendRequestSync(std::move(request), std::move(onSuccess), std::move(onFailure));
    });
}

void HttpClient::sendRequestSync(std::shared_ptr<HttpRequest> request, Callback onSuccess, Callback onFailure)
{
    if (!request)
        return;

    request->send();

    // Both callbacks move on, the unused one too: what they hold of a screen must be let go on the engine thread.
    engine::mainQueue().async(
        [request = std::move(request), onSuccess = std::move(onSuccess), onFailure = std::move(onFailure)] {
            const Callback& callback = request->isSuccess() ? onSuccess : onFailure;
            if (callback)
                callback(request);
        });
}

}
