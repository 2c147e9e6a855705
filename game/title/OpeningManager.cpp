#include "game/title/OpeningManager.h"

#include "engine/actions/Actions.h"
#include "engine/graphics/TextureCache.h"
#include "engine/input/Input.h"
#include "engine/timeline/TimelineCache.h"
#include "game/app/loading/describeStorageShortage.h"
#include "game/assets/AutoAsset.h"
#include "game/base/StringResource.h"
#include "game/base/callIfSet.h"
#include "game/net/telemetry/battle/BikeLoggerManager.h"
#include "game/title/scene/OpeningScene.h"
#include "game/ui/dialogs/CommonDialog.h"
#include "game/userdata/opening/OpeningRun.h"
#include "game/userdata/settings/UserSettings.h"

namespace korvan {

using namespace engine;

namespace {

constexpr float FADE_SECONDS = 0.2f;
constexpr float BLACK_SECONDS = 0.05f;

void freezeAndFadeOut(Scene& scene)
{
    Input::getInstance().removeAllListeners(&scene);
    scene.forEachInSubtree([](Node& node) { node.stopAllActions(); });
    scene.unscheduleAll();

    auto black = ColorLayer::create({ 0, 0, 0, 0 });
    black->runAction(actions::easeIn(actions::fadeIn(FADE_SECONDS), 2));
    scene.addChild(black, ZOrder::TOP);
}

void showStorageDialog(int64_t missingBytes, const std::function<void()>& retry)
{
    auto dialog = CommonDialog::createNotice(nullptr, describeStorageShortage(missingBytes), retry);
    dialog->setOkButtonString(tableText("dialog_retry_button"));
    dialog->show(ZOrder::TOP);
}

}

void OpeningManager::initialize()
{
    OpeningRun::getInstance()->initialize();
    const int stored = UserSettings::getOpeningState();
    if (stored == SAVED)
        currentState = SAVED;
    else
        currentState = stored >= BATTLE_END && stored <= END ? END : NONE;
}

void OpeningManager::saved(bool isSecretOpening)
{
    currentState = SAVED;
    if (UserSettings::getOpeningState() != SAVED)
        UserSettings::setOpeningState(SAVED);
    if (!isSecretOpening)
        return;

    UserSettings::setStartSecretOpening(true);
    UserSettings::setFinishedSecretOpening(true);
}

void OpeningManager::returnToTitle(bool isReturnFromOpening)
{
    if (Scene* scene = runningScene())
        freezeAndFadeOut(*scene);
    BikeLoggerManager::getInstance()->stopLogger({});

    // The timer is the manager's own, so the way back holds even if the fading scene is replaced meanwhile.
    agenda.once("leave", FADE_SECONDS + BLACK_SECONDS, [=, this] { replaceScenesWithTitle(isReturnFromOpening); });
}

// An empty scene stands in for a frame, so that the old ones have let go of their pictures before the title loads its.
void OpeningManager::replaceScenesWithTitle(bool isReturnFromOpening)
{
    Director::getInstance().popToRootScene();
    Director::getInstance().replaceScene(Scene::create());
    agenda.once("enter", 0, [isReturnFromOpening] {
        TextureCache::getInstance().removeUnused();
        QAV::TimelineCache::getInstance().removeUnused();
        Input::getInstance().setEnabled(true);
        Director::getInstance().popToRootScene();
        Director::getInstance().replaceScene(OpeningScene::create(isReturnFromOpening));
    });
}

void OpeningManager::prepareAssets(const AssetNames& files, const AssetCallbacks& callbacks, bool keepsTouches)
{
    // A request may be refused from inside the call, and then there is no download to lock the touches for.
    auto hasEnded = std::make_shared<bool>(false);
    auto onDone = [callbacks, hasEnded](bool succeeded, AssetToken token) {
        *hasEnded = true;
        Input::getInstance().setEnabled(true);
        if (succeeded)
            callIfSet(callbacks.onReady, std::move(token));
        else
            callIfSet(callbacks.onFailure);
    };

    int64_t shortage = 0;
    auto* assets = autoasset::AutoAsset::getInstance();
    const auto priority = autoasset::Dispatcher::PRIORITY_SCREEN;
    if (AssetToken token = assets->requestAssets(files, priority, &shortage, callbacks.onProgress, onDone))
        callIfSet(callbacks.onReady, std::move(token));
    else if (shortage > 0)
        showStorageDialog(shortage, [files, callbacks] { prepareAssets(files, callbacks); });
    else if (!keepsTouches && !*hasEnded)
        Input::getInstance().setEnabled(false);
}

std::vector<std::string> OpeningManager::getProhibitedQuestIdList()
{
    return UserSettings::getProhibitedQuestIdList();
}

void OpeningManager::setProhibitedQuestIdList(const std::vector<std::string>& questIds)
{
    UserSettings::saveProhibitedQuestIdList(questIds);
}

}
