/*
 * Waits behind a loading layer for one request, hands the answer to the callback for its outcome,
 * and from then on frees unused pictures every frame.
 */
#include "game/app/LoadingScene.h"

#include "game/app/freeUnusedPictures.h"
#include "game/base/callIfSet.h"
#include "game/net/GameServerRequest.h"
#include "game/net/HttpClient.h"
#include "game/ui/layers/LoadingLayer.h"

namespace korvan {

engine::Ref<LoadingScene> LoadingScene::createWithRequest(
    std::shared_ptr<GameServerRequest> request, RequestCallback onSuccess, RequestCallback onFailure)
{
    return engine::create<LoadingScene>(std::move(request), std::move(onSuccess), std::move(onFailure));
}

bool LoadingScene::init(
    std::shared_ptr<GameServerRequest> request, RequestCallback onSuccess, RequestCallback onFailure)
{
    if (!SceneBase::init())
        return false;

    LoadingLayer::create()->show(this);
    HttpClient::getInstance()->sendRequestAsync(
        std::move(request), finishingWith(std::move(onSuccess)), finishingWith(std::move(onFailure)));
    return true;
}

SceneBase::RequestCallback LoadingScene::finishingWith(RequestCallback callback)
{
    // Both outcomes are wrapped alike. The captured Ref keeps the scene alive until the answer is
    // in, even if another scene has replaced it meanwhile. The callback runs before the freeing is
    // scheduled.
    return [callback, scene = engine::Ref(this)](const std::shared_ptr<HttpRequest>& request) {
        callIfSet(callback, request);
        scene->scheduleEveryFrame("updateToPushScene", [](float) { freeUnusedPictures(); });
    };
}

}
