#pragma once

#include <fmt/format.h>

#include <functional>
#include <string_view>

namespace engine {

enum class LogLevel { Debug, Info, Warning, Error };

using LogSink = std::function<void(LogLevel, std::string_view line)>;

// Sends the log's lines to `sink`. Without one, warnings and errors go to standard error, and everything does
// when the environment has KORVAN_VERBOSE.
void setLogSink(LogSink sink);

// From any thread.
void writeLog(LogLevel level, fmt::string_view format, fmt::format_args arguments);

template <class... Arguments>
void logDebug(fmt::format_string<Arguments...> format, Arguments&&... arguments)
{
    writeLog(LogLevel::Debug, format, fmt::make_format_args(arguments...));
}

template <class... Arguments>
void logInfo(fmt::format_string<Arguments...> format, Arguments&&... arguments)
{
    writeLog(LogLevel::Info, format, fmt::make_format_args(arguments...));
}

template <class... Arguments>
void logWarning(fmt::format_string<Arguments...> format, Arguments&&... arguments)
{
    writeLog(LogLevel::Warning, format, fmt::make_format_args(arguments...));
}

template <class... Arguments>
void logError(fmt::format_string<Arguments...> format, Arguments&&... arguments)
{
    writeLog(LogLevel::Error, format, fmt::make_format_args(arguments...));
}

}
