/*
 * Starts a load for each name, picks the loader by the ending of its path, and counts ends against
 * starts. Both initialisers lead to initWithFiles; each load reports through the same kind of
 * completion, after which callbackIfFinished compares the counts. A name without a usable path is
 * left out of them.
 */
#include "game/app/loading/AsyncResourceLoader.h"

#include "engine/dispatch/Queue.h"
#include "engine/graphics/TextureCache.h"
#include "engine/timeline/QAVNode.h"
#include "game/assets/AssetFileUtils.h"
#include "game/assets/AutoAsset.h"
#include "game/base/callIfSet.h"
#include "game/ui/layout/LayoutLoader.h"

#include <algorithm>

namespace korvan {

using namespace engine;

namespace {

constexpr size_t SHORTEST_PATH = 4;

void preloadLayout(const std::string& path, std::function<void()> onDone)
{
    globalQueue().async([path, onDone] {
        LayoutLoader::getInstance()->readJson(path);
        // Back to the main queue, so that the end of a layout is counted there and not on the
        // background thread.
        mainQueue().async(onDone);
    });
}

}

std::vector<std::string> AsyncResourceLoader::findPictures(const AssetNames& files)
{
    std::vector<std::string> pictures;
    std::ranges::copy_if(AssetFileUtils::expandAssetFiles(files), std::back_inserter(pictures),
        [](const std::string& name) { return name.ends_with(".png") || name.ends_with(".jpg"); });
    return pictures;
}

bool AsyncResourceLoader::initWithVector(const AssetToken& token, Callback onLoaded, std::vector<std::string>* names)
{
    std::ranges::sort(*names);
    // unique drops only neighbours, hence the sort: b, a, b becomes a, b.
    names->erase(std::unique(names->begin(), names->end()), names->end());
    return initWithFiles(token, std::move(onLoaded), *names);
}

bool AsyncResourceLoader::initWithFiles(
    const AssetToken& token, Callback onLoaded, const std::vector<std::string>& names)
{
    callback = std::move(onLoaded);
    for (const std::string& name : names) {
        if (startLoadingAsync(token, name))
            ++expectedCount;
    }
    // Until here no end may fire the callback. If a loaded in the background and b ended at once,
    // one end would match the one start counted so far, with a still missing. The check below also
    // serves an empty list.
    allStarted = true;
    callbackIfFinished();
    return true;
}

bool AsyncResourceLoader::startLoadingAsync(const AssetToken& token, const std::string& name)
{
    const std::string path = autoasset::AutoAsset::getInstance()->getAssetPath(token, name);
    if (path.size() < SHORTEST_PATH)
        return false;

    const auto onDone = whileAlive(this, [this] {
        ++finishedCount;
        callbackIfFinished();
    });
    if (path.ends_with(".qav"))
        QAVNode::preload(path, onDone);
    else if (path.ends_with(".json.txt"))
        preloadLayout(path, onDone);
    else
        TextureCache::getInstance().loadAsync(path, [onDone](Texture*) { onDone(); });
    return true;
}

void AsyncResourceLoader::callbackIfFinished()
{
    // The callback leaves the member before it runs, so a later check finds none.
    if (allStarted && finishedCount == expectedCount)
        callIfSet(std::exchange(callback, nullptr));
}

}
