#pragma once

#include "game/app/SceneBase.h"

namespace korvan {

class GameServerRequest;

// A scene that only waits for one request behind a loading layer. The callbacks decide where the game goes; until
// then it frees the pictures and animations that nobody uses any more.
class LoadingScene : public SceneBase {
public:
    static engine::Ref<LoadingScene> createWithRequest(
        std::shared_ptr<GameServerRequest> request, RequestCallback onSuccess, RequestCallback onFailure);
    bool init(std::shared_ptr<GameServerRequest> request, RequestCallback onSuccess, RequestCallback onFailure);

private:
    RequestCallback finishingWith(RequestCallback callback);
};

}
