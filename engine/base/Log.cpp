/*
 * Formats each line and hands it, one at a time, to the sink that was set last, or to standard
 * error without one.
 */
#include "engine/base/Log.h"

#include <cstdio>
#include <cstdlib>
#include <mutex>

namespace engine {

namespace {

// Indexed by LogLevel, so the names must keep the order of the enum.
constexpr const char* LEVEL_NAMES[] = { "debug", "info", "warning", "error" };

constinit std::mutex sinkMutex;
LogSink currentSink;

void writeToStandardError(LogLevel level, const std::string& line)
{
    static const bool isVerbose = std::getenv("KORVAN_VERBOSE");
    if (level >= LogLevel::Warning || isVerbose)
        std::fprintf(stderr, "%s: %s\n", LEVEL_NAMES[static_cast<int>(level)], line.c_str());
}

}

void setLogSink(LogSink sink)
{
    std::lock_guard lock(sinkMutex);
    currentSink = std::move(sink);
}

void writeLog(LogLevel level, fmt::string_view format, fmt::format_args arguments)
{
    std::string line = fmt::vformat(format, arguments);
    // Held while the sink runs, so a sink must not log or call setLogSink itself: the mutex isn't
    // recursive.
    std::lock_guard lock(sinkMutex);
    if (currentSink)
        currentSink(level, line);
    else
        writeToStandardError(level, line);
}

}
