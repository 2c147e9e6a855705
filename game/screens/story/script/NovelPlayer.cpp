/*
 * Walks through a story with two queues: the scenes still to come and the actions left in the
 * current scene. `popNextActions` empties the second batch by batch, and `goToNextScene` refills
 * it from the first. Scenes and actions are taken off as they are handed out, so the questions
 * about assets and music are answered for where the story stands now.
 */
#include "game/screens/story/script/NovelPlayer.h"

#include "game/app/loading/AsyncResourceLoader.h"
#include "game/master/schema/novels_rows.h"

namespace korvan {

using namespace novel;

namespace {

// These types close a batch, and what follows them goes into the next one.
bool endsBatch(Type type)
{
    using enum Type;
    return type == SPEAK || type == INTRODUCTION || type == DELAY || type == QAV || type == WAIT;
}

bool changesCharacter(const NovelActionPtr& action)
{
    return (action->getType() == Type::SET || action->getType() == Type::SET_UNIT) && isSide(action->getTarget());
}

// A line waits for any character that enters or changes in the batch, and a second change on one
// side waits for the first. So "set left, set right, speak" gives two batches, the line alone in
// the second, while "music, speak" stays together.
bool mustWaitFor(const std::vector<NovelActionPtr>& batch, const NovelActionPtr& next)
{
    return std::ranges::any_of(batch, [&](const NovelActionPtr& taken) {
        const bool changesSameSide = changesCharacter(next) && next->getTarget() == taken->getTarget();
        return changesCharacter(taken) && (next->getType() == Type::SPEAK || changesSameSide);
    });
}

}

NovelPlayer::NovelPlayer(const korvanfbs::Novel* row)
{
    // Both flags are gathered over all scenes here, before the first one is taken off the queue.
    for (const rows::NovelItem item : rows::Novel(row).items()) {
        const auto& scene = remainingScenes.emplace_back(NovelScene::createFromNovelItem(item.raw()));
        hasFullVoice |= item.full_voice();
        hasTutorial |= scene->getLayout() == Layout::TUTORIAL;
    }
    goToNextScene();
}

bool NovelPlayer::goToNextScene()
{
    if (remainingScenes.empty())
        return false;
    currentScene = remainingScenes.front();
    remainingScenes.pop_front();
    // A copy, so that taking actions off leaves the scene's own list whole; its assets are still
    // listed from there.
    currentActions = currentScene->getActions();
    isFirstPlayback = true;
    return true;
}

std::vector<NovelActionPtr> NovelPlayer::popNextActions()
{
    isFirstPlayback = false;
    std::vector<NovelActionPtr> batch;
    // Nothing has to wait for an empty batch, so at least one action is taken whenever any are
    // left, and the story can't get stuck here.
    while (!currentActions.empty() && !mustWaitFor(batch, currentActions.front())) {
        batch.push_back(currentActions.front());
        currentActions.pop_front();
        if (endsBatch(batch.back()->getType()))
            break;
    }
    return batch;
}

// Later actions overwrite earlier ones, so the last music wins. Music that has already been handed
// out isn't counted, nor is that with the target BIKE.
NovelActionPtr NovelPlayer::getLastMusicAction() const
{
    NovelActionPtr last;
    const auto search = [&](const std::deque<NovelActionPtr>& actions) {
        for (const NovelActionPtr& action : actions) {
            if (action->getType() == Type::MUSIC && action->getTarget() != Target::BIKE)
                last = action;
        }
    };
    search(currentActions);
    for (const auto& scene : remainingScenes)
        search(scene->getActions());
    return last;
}

void NovelPlayer::getRequiredAssets(AssetNames& files) const
{
    getCurrentSceneRequiredAssets(files);
    for (const auto& scene : remainingScenes)
        scene->getRequiredAssets(files);
}

void NovelPlayer::getCurrentSceneRequiredAssets(AssetNames& files) const
{
    if (currentScene)
        currentScene->getRequiredAssets(files);
}

// Works on the current scene, so `goToNextScene` has to come first. If `previous` is {a, b} and
// the scene needs {b, c}, `unload` becomes {a}, `load` becomes {c}, and {b, c} is returned to
// serve as the next `previous`.
AssetNames NovelPlayer::getNextSceneImages(const AssetNames& previous, Names& unload, Names& load) const
{
    AssetNames files;
    getCurrentSceneRequiredAssets(files);
    const Names pictures = AsyncResourceLoader::findPictures(files);
    // Both differences below need their two ranges sorted alike, so the pictures are put into the
    // same kind of container as `previous`.
    const AssetNames images(pictures.begin(), pictures.end());

    unload.clear();
    load.clear();
    std::ranges::set_difference(previous, images, std::back_inserter(unload));
    std::ranges::set_difference(images, previous, std::back_inserter(load));
    return images;
}

}
