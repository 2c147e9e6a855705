/*
 * Fetches a story's files, puts the story over its host and passes its progress on to the caller's
 * callbacks. `playStory` builds two functions that do nothing once the host has gone: `start`,
 * which runs when the files are there, and `report`, which the story calls with its status.
 * `report` also records a story as read when it finishes.
 */
#include "game/screens/story/playStory.h"

#include "game/app/SceneBase.h"
#include "game/assets/AssetFileUtils.h"
#include "game/base/callIfSet.h"
#include "game/screens/story/NovelLayer.h"
#include "game/userdata/settings/UserSettings.h"

#include <algorithm>

namespace korvan {

namespace {

// Whether a notice, say, has come over the story.
bool isCovered(const NovelLayer& story)
{
    const SceneBase* scene = SceneBase::getRunning();
    const engine::Node* top = scene ? scene->getTopBackableLayer() : nullptr;
    // Climbs from a node to the branch directly below the scene, and gives that branch's place
    // among the scene's children. If the story is in the third branch and the top layer in the
    // fifth, the story is covered; a layer in the story's own branch doesn't cover it.
    const auto placeOf = [scene](const engine::Node* node) {
        while (node->getParent() != scene)
            node = node->getParent();
        return std::ranges::find_if(scene->getChildren(), [node](const auto& child) { return child == node; });
    };
    return top && placeOf(top) > placeOf(&story);
}

}

void holdBackKey(NovelLayer& story)
{
    story.addListener({ .onKey = [&story](engine::Key key) {
        return key == engine::Key::Back && !story.getIsDetached() && !isCovered(story);
    } });
}

void playStory(engine::Node& host, int zOrder, const std::string& novelId, StoryCallbacks callbacks, bool neverSkips)
{
    // True for a story that hasn't been read yet, unless `neverSkips` is set. Only such a story is
    // recorded at its end, so one played with `neverSkips` leaves the record as it was.
    const bool countsFromEnd = !neverSkips && NovelLayer::exists(novelId) && !UserSettings::isReadNovelId(novelId);
    const auto report = whileAlive(&host, [=](NovelLayer::StatusCommand status) {
        if (countsFromEnd && status == NovelLayer::FINISHED)
            UserSettings::readNovelId(novelId);
        callIfSet(status == NovelLayer::FINISHED ? callbacks.onFinished : callbacks.onOffScreen);
    });
    const auto start = whileAlive(&host, [=, &host](const AssetToken& token) {
        // For a story that exists, the last argument is false only if it has been read and
        // `neverSkips` isn't set.
        if (const auto story = NovelLayer::create(token, novelId, report, neverSkips || countsFromEnd)) {
            host.addChild(story, zOrder);
            holdBackKey(*story);
            // The story holds this callback, so it captures a plain pointer: a reference would
            // make the story keep itself alive.
            if (callbacks.startsMusic)
                story->setOnSkipTappedCallback([layer = story.get()] { layer->setEnableBGMChange(false); });
            return story->playNovel();
        }
        // No story could be made. Both callbacks still come, in their usual order, so the caller
        // goes on.
        report(NovelLayer::CONTINUE);
        report(NovelLayer::FINISHED);
    });
    // There are no files to ask for, so `start` runs inside this call.
    if (!NovelLayer::exists(novelId))
        return start(AssetToken());

    AssetNames files;
    NovelLayer::getRequiredContentAssets(files, novelId);
    AssetFileUtils::prepareAssets(files, start);
}

}
