/*
 * Keeps a spinner layer over the screen while a request is under way. send turns callbacks for a
 * GameServerRequest into plain request callbacks and hands them to showWithRequest on a new layer.
 * That wraps both outcomes in dismissingAfter, so success and failure alike end by dismissing the
 * layer.
 */
#include "game/ui/layers/LoadingLayer.h"

#include "engine/actions/Actions.h"
#include "engine/scene/Director.h"
#include "engine/text/Label.h"
#include "game/base/StringResource.h"
#include "game/base/callIfSet.h"
#include "game/net/GameServerRequest.h"
#include "game/net/HttpClient.h"
#include "game/ui/ScreenResolution.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/ui/widgets/LoadingSpinner.h"

namespace korvan {

using namespace engine;

namespace {
constexpr const char* LAYOUT = "common/loading02.textures/loading02.json.txt";
enum Tag { MESSAGE = 1, STATUS = 3, SPINNER_HOLDER = 5 };
}

bool LoadingLayer::init()
{
    if (!ModalLayer::init())
        return false;
    setAndroidBackButtonEnabled(false);

    auto root = LayoutLoader::getInstance()->loadFromJson(nullptr, LAYOUT);
    root->setPositionX(ScreenResolution::getOffsetXForSuperWideScreen());
    addChild(root);

    Node* holder = root->child(SPINNER_HOLDER);
    LoadingSpinner::placeInto(holder);
    // One full turn per second.
    holder->runAction(actions::forever(actions::rotateBy(1, -360)));

    messageLabel = root->child<Label>(MESSAGE);
    statusLabel = root->child<Label>(STATUS);
    // The layer can be built before the string table is ready, and then the layout's own text
    // stays.
    if (StringResource::getInstance()->isInitialized())
        statusLabel->setString(tableText("common_loading01.26_3"));
    return true;
}

void LoadingLayer::send(std::shared_ptr<GameServerRequest> request, AnswerCallback onSuccess, AnswerCallback onFailure)
{
    // An empty callback would be skipped later and the failure would go unseen, so the standard
    // handling is put in here.
    if (!onFailure)
        onFailure = [](GameServerRequest& failed) { failed.handleErrors(nullptr); };
    auto typed = [](AnswerCallback callback) {
        return [callback](std::shared_ptr<HttpRequest> answer) {
            // The cast relies on the client handing back the request that was sent, which send
            // takes only as a GameServerRequest.
            callIfSet(callback, static_cast<GameServerRequest&>(*answer));
        };
    };
    create()->showWithRequest(std::move(request), typed(std::move(onSuccess)), typed(std::move(onFailure)));
}

void LoadingLayer::showWithRequest(
    std::shared_ptr<HttpRequest> request, RequestCallback onSuccess, RequestCallback onFailure, Scene* scene)
{
    // Returns before the layer joins a scene, so there is nothing to dismiss.
    if (!request)
        return;
    HttpClient::getInstance()->sendRequestAsync(
        std::move(request), dismissingAfter(std::move(onSuccess)), dismissingAfter(std::move(onFailure)));
    // With no scene in front either, show does nothing, but the request has been sent and its
    // callbacks still count.
    show(scene ? scene : frontScene());
}

void LoadingLayer::setMessageAndStatue(const std::string& message, const std::string& status)
{
    messageLabel->setString(message);
    statusLabel->setString(status);
}

LoadingLayer::RequestCallback LoadingLayer::dismissingAfter(RequestCallback callback)
{
    // Holds the layer weakly: if it has gone before the answer comes, the callback still runs and
    // only the dismissal is skipped.
    return [callback, layer = weak(this)](const std::shared_ptr<HttpRequest>& request) {
        // An answer from an earlier visit loses its callback but still takes the layer away.
        if (!request->isFromEarlierVisit())
            callIfSet(callback, request);
        // Comes after the callback, so the screen stays covered until that has returned.
        if (auto shown = layer.lock())
            shown->dismiss();
    };
}

}
