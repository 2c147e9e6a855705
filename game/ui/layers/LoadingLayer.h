#pragma once

#include "game/ui/layers/ModalLayer.h"

namespace engine {
class Label;
}

namespace korvan {

class GameServerRequest;
class HttpRequest;

// Covers the screen with a spinner while the player waits: for one request, or until its owner dismisses it.
// It lies above the dialogs and ignores the back key.
class LoadingLayer : public ModalLayer {
public:
    using RequestCallback = std::function<void(std::shared_ptr<HttpRequest>)>;
    using AnswerCallback = std::function<void(GameServerRequest&)>;

    static engine::Ref<LoadingLayer> create() { return engine::create<LoadingLayer>(); }
    bool init();

    // The usual road of a game-server call, behind a new layer. Without `onFailure`, the standard dialogs show it.
    //     LoadingLayer::send(request, whileAlive(this, [this](GameServerRequest&) { showRewards(); }));
    static void send(
        std::shared_ptr<GameServerRequest> request, AnswerCallback onSuccess, AnswerCallback onFailure = {});

    // Sends the request, runs the callback of its outcome unless that is empty, and then goes. The callback may open
    // what it likes: it doesn't run any more once the player has been led to the title. It covers the scene in front
    // unless another is given. A null request shows nothing.
    void showWithRequest(std::shared_ptr<HttpRequest> request, RequestCallback onSuccess, RequestCallback onFailure,
        engine::Scene* scene = nullptr);

    void setMessageAndStatue(const std::string& message, const std::string& status);

    int getZOrder() const override { return ZOrder::LOADING; }

private:
    RequestCallback dismissingAfter(RequestCallback callback);

    engine::Label* messageLabel = nullptr;
    engine::Label* statusLabel = nullptr;
};

}
