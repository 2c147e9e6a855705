/*
 * Turns ".qav" files into shared, unchanging timelines and keeps those that could be read, so that
 * a failed path is tried again at the next request. `load` reads on the caller's thread. `preload`
 * reads on the global queue, then goes to the main queue to store the result and request the
 * pictures, so the map and the removal count are touched only there.
 */
#include "engine/timeline/TimelineCache.h"

#include "engine/base/Log.h"
#include "engine/dispatch/Queue.h"
#include "engine/files/Files.h"
#include "engine/files/UnusableFiles.h"
#include "engine/graphics/TextureCache.h"
#include "engine/timeline/Parser.h"

namespace engine::QAV {

namespace {

std::shared_ptr<const Timeline> read(const std::string& path)
{
    const auto text = files::read(path);
    if (!text) {
        files::reportUnusable("animation", path);
        return nullptr;
    }
    try {
        Timeline timeline = parse(*text);
        // Picture names are relative to the animation's folder: "ui/a.qav" gives the prefix "ui/".
        // Without a slash, `npos + 1` wraps to 0 and the prefix is empty.
        for (std::string& picture : timeline.pictures)
            picture.insert(0, path.substr(0, path.rfind('/') + 1));
        return std::make_shared<const Timeline>(std::move(timeline));
    } catch (const ParseError& error) {
        logInfo("{}, line {}: {}", path, error.line, error.what());
        files::reportUnusable("animation", path);
        return nullptr;
    }
}

void loadPictures(const std::vector<std::string>& pictures, const std::function<void()>& onDone)
{
    // Copies of the callback share one counter. The extra 1 is taken off after the loop, so
    // `onDone` can't run before every picture is requested, and still runs when there are none.
    const auto countDown = [left = std::make_shared<size_t>(pictures.size() + 1), onDone](Texture*) {
        if (--*left == 0 && onDone)
            onDone();
    };
    for (const std::string& picture : pictures)
        TextureCache::getInstance().loadAsync(picture, countDown);
    countDown(nullptr);
}

}

TimelineCache& TimelineCache::getInstance()
{
    static TimelineCache cache;
    return cache;
}

std::shared_ptr<const Timeline> TimelineCache::load(const std::string& path)
{
    if (const auto found = timelines.find(path); found != timelines.end())
        return found->second;
    auto timeline = read(path);
    if (timeline)
        timelines.emplace(path, timeline);
    return timeline;
}

void TimelineCache::preload(const std::string& path, std::function<void()> onDone)
{
    // The callback is moved along, so that what it holds is released on the engine thread.
    globalQueue().async([this, path, removalsBefore = removals, onDone = std::move(onDone)]() mutable {
        // The capture's `read` runs while this closure is built, so still on the background queue.
        mainQueue().async([this, path, removalsBefore, timeline = read(path), onDone = std::exchange(onDone, {})] {
            if (timeline && removals == removalsBefore)
                timelines.emplace(path, timeline);
            loadPictures(timeline ? timeline->pictures : std::vector<std::string>(), onDone);
        });
    });
}

void TimelineCache::remove(const std::string& path)
{
    timelines.erase(path);
    // Counted even if the path wasn't stored, since a preload of it may be under way.
    ++removals;
}

void TimelineCache::removeUnused()
{
    // A count of 1 means that the map holds the last reference.
    std::erase_if(timelines, [](const auto& entry) { return entry.second.use_count() == 1; });
}

}
