#pragma once

#include "engine/timeline/Timeline.h"

#include <functional>
#include <memory>
#include <unordered_map>

namespace engine::QAV {

// The timelines of ".qav" files by path, with their pictures as paths too. Dropping one here never harms those who
// play it. Engine thread only.
class TimelineCache {
public:
    static TimelineCache& getInstance();

    // Null, and one line in the log, when the file is missing or damaged.
    std::shared_ptr<const Timeline> load(const std::string& path);

    // Reads the file and its pictures in the background. Calls back once, later, on the engine thread, also when
    // something can't be loaded.
    void preload(const std::string& path, std::function<void()> onDone);

    bool contains(const std::string& path) const { return timelines.contains(path); }
    void remove(const std::string& path);
    void removeUnused();

private:
    std::unordered_map<std::string, std::shared_ptr<const Timeline>> timelines;
    int removals = 0; // a preload that has seen one may have read a file that was replaced since
};

}
