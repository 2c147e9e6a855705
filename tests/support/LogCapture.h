#pragma once

#include "engine/base/Log.h"

#include <algorithm>
#include <mutex>
#include <string>
#include <vector>

namespace support {

// Collects the log's lines, from every thread, for as long as it lives.
class LogCapture {
public:
    explicit LogCapture(engine::LogLevel lowest = engine::LogLevel::Warning)
    {
        engine::setLogSink([this, lowest](engine::LogLevel level, std::string_view line) {
            std::lock_guard lock(mutex);
            if (level >= lowest)
                captured.emplace_back(line);
        });
    }

    ~LogCapture() { engine::setLogSink(nullptr); }

    std::vector<std::string> lines() const
    {
        std::lock_guard lock(mutex);
        return captured;
    }

    // How many lines hold `text`.
    int count(std::string_view text) const
    {
        auto holdsText = [text](const std::string& line) { return line.find(text) != std::string::npos; };
        return static_cast<int>(std::ranges::count_if(lines(), holdsText));
    }

    // The lines that hold none of these texts.
    std::vector<std::string> linesWithout(const std::vector<std::string>& texts) const
    {
        std::vector<std::string> others = lines();
        for (const std::string& text : texts)
            std::erase_if(others, [&](const std::string& line) { return line.find(text) != std::string::npos; });
        return others;
    }

private:
    mutable std::mutex mutex;
    std::vector<std::string> captured;
};

}
