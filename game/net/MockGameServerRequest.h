#pragma once

#include "game/net/GameServerRequest.h"

#include <chrono>

namespace korvan {

// A game-server call that answers itself, to drive a screen's success and failure roads during development. The
// canned answer goes through the ordinary handling, and so sets the server clock to its own made-up time.
class MockGameServerRequest : public GameServerRequest {
public:
    using GameServerRequest::GameServerRequest;

    void setSuccessResult(std::string body);
    void setSuccessResultFromFile(const char* path);
    void setClientErrorResult(const GameServerError& error) { setClientErrorResult(std::vector{ error }); }
    void setClientErrorResult(std::vector<GameServerError> list);
    void setServerErrorResult(const GameServerError& error) { setServerErrorResult(std::vector{ error }); }
    void setServerErrorResult(std::vector<GameServerError> list);
    void setNoResponseErrorResult();

    // How long send() blocks.
    void setDelay(std::chrono::milliseconds time) { delay = time; }

    void send() override;

private:
    std::string makeBody() const;

    int cannedStatus = STATUS_NO_RESPONSE;
    std::string cannedBody;
    std::vector<GameServerError> cannedErrors;
    std::chrono::milliseconds delay = std::chrono::seconds(2);
};

}
