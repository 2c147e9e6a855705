/*
 * Logs an unusable file on the thread that noticed it, then passes the path through the main
 * queue, so that the unguarded listener is read there and not on the loader's thread.
 */
#include "engine/files/UnusableFiles.h"

#include "engine/base/Log.h"
#include "engine/dispatch/Queue.h"
#include "engine/files/Files.h"

namespace engine::files {

namespace {
std::function<void(const std::string&)> unusableListener;
}

void reportUnusable(std::string_view kind, const std::string& path)
{
    logWarning("The {} \"{}\" is {}", kind, path, exists(path) ? "damaged" : "missing");
    // The listener is looked up when the block runs, so one set after the report can still hear of
    // it.
    mainQueue().async([path] {
        if (unusableListener)
            unusableListener(path);
    });
}

void listenForUnusable(std::function<void(const std::string& path)> listener)
{
    unusableListener = std::move(listener);
}

}
