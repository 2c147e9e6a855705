/*
 * Wraps one story in a scene of its own, or pushes such a scene over the running one. The scene
 * starts black, the PhotonManager is told that reading has begun, and the story layer is laid on
 * top and started. When the layer reports FINISHED, the manager hears that reading is over and
 * then the caller's callback runs.
 */
#include "game/screens/story/NovelPlaybackScene.h"

#include "engine/dispatch/Queue.h"
#include "engine/scene/Director.h"
#include "game/base/callIfSet.h"
#include "game/battle/room/PhotonManager.h"
#include "game/screens/story/NovelLayer.h"

namespace korvan {

using namespace engine;

void NovelPlaybackScene::getRequiredContentAssets(AssetNames& files, const std::string& novelId)
{
    NovelLayer::getRequiredContentAssets(files, novelId);
}

Ref<NovelPlaybackScene> NovelPlaybackScene::create(
    const AssetToken& token, const std::string& novelId, Callback onEnd, bool debug)
{
    return create(token, novelId, nullptr, std::move(onEnd), debug);
}

Ref<NovelPlaybackScene> NovelPlaybackScene::create(const AssetToken& token, const std::string& novelId,
    const std::shared_ptr<BikeQuest>& quest, Callback onEnd, bool debug)
{
    const auto scene = engine::create<NovelPlaybackScene>();
    scene->opensRun = quest != nullptr;
    scene->setAndroidBackKeyEnabled(false);
    scene->addChild(ColorLayer::create(withAlpha(Color::BLACK, 255)));

    const auto finish = [onEnd] {
        PhotonManager::getInstance()->sendReadingNovel(false);
        callIfSet(onEnd);
    };
    const auto story = NovelLayer::create(token, novelId, quest, [finish](NovelLayer::StatusCommand status) {
        if (status == NovelLayer::FINISHED)
            finish();
    });
    PhotonManager::getInstance()->sendReadingNovel(true);
    if (!story) {
        // Takes the same ending as a story that was read, so the reading state is taken back too.
        // It is queued because the caller doesn't hold the scene yet.
        mainQueue().async(finish);
        return scene;
    }
    scene->addChild(story, 1);
    story->setIsDebug(debug);
    story->playNovel();
    return scene;
}

void NovelPlaybackScene::push(const AssetToken& token, const std::string& novelId, Callback onEnd)
{
    // Pops first, so that a scene which the callback pushes isn't the one that gets popped.
    const auto leave = [onEnd] {
        Director::getInstance().popScene();
        callIfSet(onEnd);
    };
    constexpr bool ALSO_IF_READ = true;
    Director::getInstance().pushScene(create(token, novelId, leave, ALSO_IF_READ));
}

}
