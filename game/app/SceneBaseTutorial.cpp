/*
 * Reports tutorial progress to the game server, and reads a unit out of its answer. A failed
 * report goes through handleErrors, which tells whether it may be repeated at once or the player
 * has to be asked.
 */
#include "game/app/SceneBase.h"
#include "game/base/LazyJSON.h"
#include "game/master/owned/Unit2.h"
#include "game/net/GameServerRequest.h"
#include "game/ui/dialogs/offerRetry.h"
#include "game/ui/layers/LoadingLayer.h"
#include "game/userdata/UserData.h"

namespace korvan {

void SceneBase::sendTutorialAPI(const std::string& gachaId, const std::string& key, const std::string& value,
    RequestCallback onSuccess, bool returnHome)
{
    auto request = std::make_shared<GameServerRequest>("tutorial/progress");
    request->addParam("current_tutorial_progress", UserData::getInstance()->getTutorialProgress());
    if (!gachaId.empty())
        request->addParam("gacha_id", gachaId);
    // The extra pair goes along only with a gacha id; the shorter overload leaves it empty.
    if (!gachaId.empty() && !key.empty() && !value.empty())
        request->addParam(key, value);

    // A retry runs the whole method again, so it builds a new request with the progress of that
    // moment.
    Callback retry = whileAlive(this, [=, this] { sendTutorialAPI(gachaId, key, value, onSuccess, returnHome); });
    auto onFailure = [=](const std::shared_ptr<HttpRequest>&) {
        // mayRepeat comes as true after new master data has been loaded, for instance, and the
        // call then goes out again without asking.
        auto onHandled = [=, errors = request->getErrors()](bool mayRepeat) {
            if (mayRepeat)
                retry();
            else
                offerRetry(errors, retry);
        };
        request->handleErrors(onHandled, returnHome, false, false);
    };
    LoadingLayer::create()->showWithRequest(request, whileAlive(this, onSuccess), onFailure, this);
}

void SceneBase::sendTutorialAPI(const std::string& gachaId, RequestCallback onSuccess, bool returnHome)
{
    sendTutorialAPI(gachaId, "", "", std::move(onSuccess), returnHome);
}

void SceneBase::completeLocalTutorial()
{
    UserData::getInstance()->setLocalTutorialProgress(-1);
    UserData::getInstance()->setTutorialPage(0);
}

std::shared_ptr<Unit2> SceneBase::getUnitFromTutorialResponse(const std::shared_ptr<HttpRequest>& request)
{
    auto* answered = dynamic_cast<GameServerRequest*>(request.get());
    if (!answered)
        return nullptr;

    // The first entry that is an update and has an id wins; others are passed over, and without
    // one the result is null.
    for (json_t* entry : json::items(LazyJSON::getArrayByPath(answered->getResponse().get(), "unit_box"))) {
        json_t* row = LazyJSON::getObjectByPath(entry, "data");
        if (LazyJSON::getStringByPath(entry, "operation") == "update"
            && !LazyJSON::getStringByPath(row, UserData::KEY_UNITBOX_ID).empty())
            return Unit2::create(row);
    }
    return nullptr;
}

}
