/*
 * Sets up a story layer, gives its pictures back at the end, and answers questions about stories
 * by id. `create` turns away an id without a story, so `init` has a row to build its player from.
 * `init` fills the state that scenes, actions and touches share later, but the scenes begin only
 * with `playNovel`.
 */
#include "game/screens/story/NovelLayer.h"

#include "game/app/loading/AsyncResourceLoader.h"
#include "game/assets/assetPath.h"
#include "game/battle/room/PhotonManager.h"
#include "game/battle/rules/BikeQuest.h"
#include "game/battle/rules/BikeState.h"
#include "game/master/schema/novels_rows.h"
#include "game/platform/sound/BikeSoundController.h"
#include "game/screens/story/controls/NovelButtons.h"
#include "game/screens/story/overlays/NovelIntroductionLayer.h"
#include "game/screens/story/overlays/NovelQAVLayer.h"
#include "game/screens/story/script/NovelPlayer.h"
#include "game/ui/shaders/Blur.h"
#include "game/userdata/settings/UserSettings.h"

namespace korvan {

using namespace engine;

namespace {

constexpr int LAYER_Z = 100;

const korvanfbs::Novel* findNovel(const std::string& id)
{
    return rows::Novel::find(id).raw();
}

}

Ref<NovelLayer> NovelLayer::create(const AssetToken& token, const std::string& novelId,
    const std::shared_ptr<BikeQuest>& quest, StatusCallback callback)
{
    return exists(novelId) ? engine::create<NovelLayer>(token, novelId, quest, std::move(callback)) : nullptr;
}

Ref<NovelLayer> NovelLayer::create(
    const AssetToken& token, const std::string& novelId, StatusCallback callback, bool neverSkip)
{
    Ref<NovelLayer> layer = create(token, novelId, nullptr, std::move(callback));
    // Setting this after `init` is early enough, since it is first read in `playNovel`.
    if (layer)
        layer->neverSkips = neverSkip;
    return layer;
}

NovelLayer::NovelLayer() = default;

bool NovelLayer::init(
    const AssetToken& files, const std::string& id, const std::shared_ptr<BikeQuest>& quest, StatusCallback callback)
{
    token = files;
    novelId = id;
    statusCallback = std::move(callback);
    player = std::make_unique<NovelPlayer>(findNovel(id));
    const std::shared_ptr<BikeQuest> ridden = BikeState::getInstance()->getQuest();
    if (ridden || quest)
        scenarioId = (ridden ? ridden : quest)->getScenarioId();

    // The overlay isn't on the layer yet: `fadeOverlay` adds it when a scene needs it, and the
    // member keeps it alive in between.
    overlay = sheet.emplace(token).createOverlay();
    setLocalZOrder(LAYER_Z);
    if (UserSettings::isStoryFullVoiceEnabled() && player->getHasFullVoice())
        sound.startFullVoice(novelId, quest ? quest : ridden);
    addControls();
    scheduleUpdate();
    // Only a layer made inside a room gets the idle timer; joining one later doesn't start it.
    if (PhotonManager::getInstance()->isInRoom())
        scheduleEveryFrame("room", [this](float seconds) { updateMultiplayTimer(seconds); });
    return true;
}

NovelLayer::~NovelLayer()
{
    // `preloadNextNovel` drops what a new scene no longer needs, so what is left here belongs to
    // the scene loaded last.
    unloadImages({ loadedImages.begin(), loadedImages.end() });
}

void NovelLayer::getRequiredContentAssets(AssetNames& files, const std::string& novelId)
{
    NovelIntroductionLayer::getRequiredAssets(files);
    NovelSheet::getRequiredAssets(files);
    NovelButtons::getRequiredAssets(files);
    NovelSandboxView::getRequiredAssets(files);
    addAssets(files, Resources::Font::Scenario);
    if (!exists(novelId))
        return;
    NovelPlayer(findNovel(novelId)).getRequiredAssets(files);
    Blur::getRequiredAssets(files);
}

bool NovelLayer::exists(const std::string& novelId)
{
    return !novelId.empty() && findNovel(novelId);
}

bool NovelLayer::hasFullVoice(const std::string& novelId)
{
    return exists(novelId) && NovelPlayer(findNovel(novelId)).getHasFullVoice();
}

void NovelLayer::recursivePause(bool pause)
{
    // This reaches the nodes that are there now; one added afterwards isn't paused by it.
    forEachInSubtree([pause](Node& node) { node.setPaused(pause); });
}

void NovelLayer::setBikeSoundController(BikeSoundController* controller)
{
    sound.bike = controller;
}

}
