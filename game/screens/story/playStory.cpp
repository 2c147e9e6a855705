#include "game/screens/story/playStory.h"

#include "game/assets/AssetFileUtils.h"
#include "game/base/callIfSet.h"
#include "game/screens/story/NovelLayer.h"

namespace korvan {

void playStory(engine::Node& host, int zOrder, const std::string& novelId, StoryCallbacks callbacks, bool neverSkips)
{
    const auto report = whileAlive(&host, [callbacks](NovelLayer::StatusCommand status) {
        callIfSet(status == NovelLayer::FINISHED ? callbacks.onFinished : callbacks.onOffScreen);
    });
    const auto start = whileAlive(&host, [=, &host](const AssetToken& token) {
        if (const auto story = NovelLayer::create(token, novelId, report, neverSkips)) {
            host.addChild(story, zOrder);
            if (callbacks.startsMusic)
                story->setOnSkipTappedCallback([layer = story.get()] { layer->setEnableBGMChange(false); });
            return story->playNovel();
        }
        report(NovelLayer::CONTINUE);
        report(NovelLayer::FINISHED);
    });
    if (!NovelLayer::exists(novelId))
        return start(AssetToken());

    AssetNames files;
    NovelLayer::getRequiredContentAssets(files, novelId);
    AssetFileUtils::prepareAssets(files, start);
}

}
