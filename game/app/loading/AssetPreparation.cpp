// AssetFileUtils::prepareAssets: the half of that class which draws.
#include "engine/input/Input.h"
#include "engine/scene/Director.h"
#include "game/Openers.h"
#include "game/app/SceneBase.h"
#include "game/app/loading/AssetDownloadLayer.h"
#include "game/app/loading/describeStorageShortage.h"
#include "game/app/updateMasterData.h"
#include "game/assets/AssetFileUtils.h"
#include "game/assets/AutoAsset.h"
#include "game/assets/TokenInstance.h"
#include "game/base/StringResource.h"
#include "game/base/Visit.h"
#include "game/base/callIfSet.h"
#include "game/net/GameServerRequest.h"
#include "game/net/HttpClient.h"
#include "game/ui/dialogs/CommonDialog.h"
#include "game/ui/removeAndForget.h"
#include "game/userdata/appdata/AppDataVersion.h"

#include <cmath>

namespace korvan {

using namespace engine;
using autoasset::AutoAsset;
using autoasset::Dispatcher;

namespace {

struct Order {
    AssetNames files;
    std::function<void(AssetToken)> callback;
    bool withoutLayerAssets;
    bool withLoadingLayer;
    Visit visit = {};
};

// One try at an order. It is held by whatever it waits for: the download, or the dialog that offers the next try.
class Attempt : public RefCounted {
public:
    explicit Attempt(Order order)
        : order(std::move(order))
    {
    }

    void start();

private:
    AssetToken requestLayerAssets() const;
    void showLayer(const AssetToken& layerToken);
    void showProgress(float fraction);
    void finish(bool success, const AssetToken& token);
    void offerRetry(const std::string& message, void (Attempt::*retry)());
    void startAgain();
    void askServerAndStartAgain();
    void updateAndStartAgain();

    Order order;
    Ref<AssetDownloadLayer> layer;
    bool hasFinished = false;
};

void Attempt::start()
{
    const Ref<Attempt> self(this);
    int64_t shortage = 0;
    const AssetToken token = AutoAsset::getInstance()->requestAssets(
        order.files, Dispatcher::PRIORITY_SCREEN, &shortage, [self](float fraction) { self->showProgress(fraction); },
        [self](bool success, const AssetToken& granted) { self->finish(success, granted); });
    if (token)
        return callIfSet(order.callback, token);
    // A refusal comes inside the call. A layer now would bury its dialog, and nothing would switch the input on again.
    if (hasFinished)
        return;

    const AssetToken layerToken = order.withoutLayerAssets ? nullptr : requestLayerAssets();
    if (order.withLoadingLayer)
        showLayer(layerToken);
    if (shortage > 0)
        offerRetry(describeStorageShortage(shortage), &Attempt::startAgain);
}

// Null while a newer look of the layer is still to be fetched: the packaged one serves meanwhile.
AssetToken Attempt::requestLayerAssets() const
{
    AssetNames files;
    RichLoadingLayer::getRequiredAssets(files);
    return AutoAsset::getInstance()->requestAssets(files, Dispatcher::PRIORITY_LOADING_LAYER);
}

void Attempt::showLayer(const AssetToken& layerToken)
{
    layer = create<AssetDownloadLayer>(layerToken);
    Input::getInstance().setEnabled(false);
    if (Scene* scene = frontScene())
        SceneBase::present(*scene, layer, ZOrder::TOP);
}

void Attempt::showProgress(float fraction)
{
    if (layer)
        layer->setProgress(static_cast<int>(std::lround(fraction * 100)));
}

void Attempt::finish(bool success, const AssetToken& token)
{
    hasFinished = true;
    if (order.visit.isOver())
        return;
    if (!success)
        return offerRetry(getFailureText("dialog_error_asset_download"), &Attempt::askServerAndStartAgain);

    Input::getInstance().setEnabled(true);
    removeAndForget(layer);
    callIfSet(order.callback, token);
}

void Attempt::offerRetry(const std::string& message, void (Attempt::*retry)())
{
    Input::getInstance().setEnabled(true);
    auto dialog = CommonDialog::createNotice(nullptr, message);
    dialog->setOkButtonString(tableText("dialog_retry_button"));

    const auto onAccepted = whileAlive(dialog.get(), [self = Ref<Attempt>(this), retry, shown = dialog.get()] {
        shown->dismiss();
        SceneBase::leaveBackKeyStack(shown); // so that it isn't in the way of what opens now
        (self.get()->*retry)();
    });
    dialog->setOkCallback(onAccepted);
    dialog->setCancelCallback(onAccepted);
    dialog->show(ZOrder::TOP);
}

void Attempt::startAgain()
{
    removeAndForget(layer);
    make<Attempt>(order)->start();
}

// The host drops the files of an old list once a newer one is out. Any answer of the server tells.
void Attempt::askServerAndStartAgain()
{
    Input::getInstance().setEnabled(false);
    const auto onAnswer = [self = Ref<Attempt>(this)](GameServerRequest&) {
        if (self->order.visit.isOver())
            return;
        Input::getInstance().setEnabled(true);
        if (AppDataVersion::isMasterDataOutdated())
            self->updateAndStartAgain();
        else
            self->startAgain();
    };
    HttpClient::getInstance()->send(std::make_shared<GameServerRequest>("time"), onAnswer, onAnswer);
}

// The title updates by itself as it begins.
void Attempt::updateAndStartAgain()
{
    removeAndForget(layer);
    if (openers::isTitleSceneRunning())
        return openers::returnToTitle();
    updateMasterData([self = Ref<Attempt>(this)] { self->startAgain(); });
}

}

void AssetFileUtils::prepareAssets(const AssetNames& files, const std::function<void(AssetToken)>& callback,
    bool withoutLayerAssets, bool withLoadingLayer)
{
    make<Attempt>(Order{ files, callback, withoutLayerAssets, withLoadingLayer })->start();
}

void AssetFileUtils::prepareMore(
    const AssetToken& token, const AssetNames& files, const std::function<void()>& callback)
{
    prepareAssets(files, [token, callback](const AssetToken& granted) {
        if (token && granted)
            token->widen(*granted);
        callIfSet(callback);
    });
}

}
