// How a story moves from scene to scene, and from one batch of actions to the next.
#include "game/screens/story/NovelLayer.h"

#include "engine/actions/Actions.h"
#include "engine/dispatch/Queue.h"
#include "engine/graphics/TextureCache.h"
#include "game/app/loading/AsyncResourceLoader.h"
#include "game/assets/AutoAsset.h"
#include "game/assets/assetPath.h"
#include "game/base/StringUtil.h"
#include "game/base/callIfSet.h"
#include "game/battle/room/PhotonManager.h"
#include "game/screens/story/overlays/NovelQAVLayer.h"
#include "game/screens/story/script/NovelPlayer.h"
#include "game/ui/DoubleTapCover.h"
#include "game/userdata/UserData.h"
#include "game/userdata/opening/OpeningRun.h"
#include "game/userdata/settings/UserSettings.h"

namespace korvan {

using namespace engine;
using namespace engine::actions;
using novel::Layout;

namespace {

constexpr float FADE_SECONDS = 1;
constexpr float LONGEST_WAIT_IN_A_ROOM = 30;

// Says whether it was read before.
bool markRead(const std::string& novelId)
{
    std::vector<std::string> ids = StringUtil::split(UserSettings::getAlreadyReadNovelIds(), ',');
    if (std::ranges::count(ids, novelId) > 0)
        return true;
    std::erase(ids, "");
    ids.push_back(novelId);
    UserSettings::setAlreadyReadNovelIds(StringUtil::join(ids, ","));
    return false;
}

// How much of the screen below is hidden.
int dimmingOf(Layout layout)
{
    if (layout == Layout::BATTLE || layout == Layout::TUTORIAL)
        return 128;
    return isOverBattle(layout) ? 0 : 255;
}

}

void NovelLayer::playNovel()
{
    if (std::exchange(isStarted, true))
        return;
    if (isSkipNovel() || !player->getCurrentScene())
        return completeNovelPlayback();
    // Or else what lies below would flash up while the pictures load.
    setOpacity(dimmingOf(getLayout()));
    preloadNextNovel();
}

// A story counts as read from its start.
bool NovelLayer::isSkipNovel() const
{
    const OpeningRun& opening = *OpeningRun::getInstance();
    if (neverSkips || isUnitNovel(novelId) || opening.getIsSecretOpening())
        return false;
    return markRead(novelId) && !UserSettings::enableStoryReplay()
        && !UserData::getInstance()->getCurrentTutorialContent() && !opening.getIsOpeningPlaying() && !isDebug;
}

Layout NovelLayer::getLayout() const
{
    return player->getCurrentScene()->getLayout();
}

// Scenes

void NovelLayer::preloadNextNovel()
{
    std::vector<std::string> unload;
    std::vector<std::string> load;
    loadedImages = player->getNextSceneImages(loadedImages, unload, load);
    unloadImages(unload);
    std::ranges::copy(
        AsyncResourceLoader::findPictures({ Resources::getPath(Resources::Font::Scenario) }), std::back_inserter(load));

    // A timer, so that a story which is paused or off the stage waits.
    loader = AsyncResourceLoader::create();
    loader->initWithVector(token, [this] { scheduleOnce("scene", 0, [this] { beginScene(); }); }, &load);
}

void NovelLayer::unloadImages(const std::vector<std::string>& names)
{
    for (const std::string& name : names)
        TextureCache::getInstance().remove(autoasset::AutoAsset::getInstance()->getLocalAssetPath(name));
}

void NovelLayer::beginScene()
{
    loader = nullptr;
    if (isComplete)
        return;
    removeChild(location);
    for (Ref<NovelQAVLayer>& slot : animationSlots)
        removeChild(std::exchange(slot, nullptr).get());
    conversation.clear();

    view = NovelSandboxView::create(token);
    view->beginScene(*player->getCurrentScene());
    addChild(view, STAGE_Z);
    if (isOverBattle(getLayout())) {
        overlay->removeFromParent();
        overlay->setOpacity(0);
    } else {
        view->showFrame();
        fadeOverlay(0, removeSelf());
    }
    setOpacity(dimmingOf(getLayout()));
    playNext();
}

void NovelLayer::endScene()
{
    NovelSound::stopVoices();
    conversation.clear();
    view->hideFrame();

    const Layout last = getLayout();
    const bool hasNext = player->goToNextScene();
    auto goOn = call([this, hasNext] {
        removeChild(std::exchange(view, nullptr).get());
        if (hasNext)
            preloadNextNovel();
        else
            completeNovelPlayback();
    });
    if (isOverBattle(getLayout()))
        runAction(sequence({ delay(last == Layout::BATTLE_SMALL ? FADE_SECONDS : 0), goOn }));
    else
        fadeOverlay(255, goOn);
}

// From where it is: a quick reader ends a scene that is still dark.
void NovelLayer::fadeOverlay(int to, Ref<Action> then)
{
    overlay->removeFromParent();
    addChild(overlay, OVERLAY_Z);
    overlay->runAction(sequence({ fadeTo(FADE_SECONDS, to), std::move(then) }));
}

// Steps

void NovelLayer::playNext()
{
    if (isComplete)
        return;
    roomIdleSeconds = 0;
    const bool isSceneStart = player->getIsFirstPlayback();
    const std::vector<NovelActionPtr> actions = player->popNextActions();
    if (actions.empty())
        return endScene();

    const auto onAllStarted = batch.beginAction();
    for (const NovelActionPtr& action : actions)
        execute(action, { isSceneStart, !player->getMoreActionsAvailable() });
    onAllStarted();
}

void NovelLayer::onBatchEnd()
{
    tapHandler = nullptr;
    followsNarration = conversation.showsNarration();
    if (followsNarration)
        leaveNarration();
    else
        playNext();
}

// The overlay stays for another narration, and at the scene's end; before anything else it fades away.
void NovelLayer::leaveNarration()
{
    if (player->getIsNextActionFullscreen() || !player->getMoreActionsAvailable())
        return playNext();

    NovelSound::stopVoices();
    conversation.takeNarration()->runAction(
        sequence({ fadeOut(FADE_SECONDS), removeSelf(), call([this] { playNext(); }) }));
}

void NovelLayer::completeNovelPlayback()
{
    if (std::exchange(isComplete, true))
        return;
    sound.finish();
    mainQueue().async([this, self = Ref(this)] {
        if (Node* scene = getParent())
            DoubleTapCover::lay(*scene); // who reads fast taps once more
        if (removesItself)
            removeFromParent();
        if (!isDetached)
            callIfSet(statusCallback, CONTINUE);
        callIfSet(statusCallback, FINISHED);
    });
}

// The others wait for this player, who may not keep them waiting for ever.
void NovelLayer::updateMultiplayTimer(float seconds)
{
    PhotonManager& room = *PhotonManager::getInstance();
    roomIdleSeconds += seconds;
    if (room.isInRoom() && roomIdleSeconds < LONGEST_WAIT_IN_A_ROOM)
        return;
    unschedule("room");
    if (room.isInRoom())
        room.errorReturn(TopInfoType::CONNECTION_ERROR);
}

}
