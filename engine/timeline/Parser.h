#pragma once

#include "engine/timeline/Timeline.h"

#include <stdexcept>

namespace engine::QAV {

struct ParseError : std::runtime_error {
    ParseError(int line, const std::string& reason)
        : std::runtime_error(reason)
        , line(line)
    {
    }

    int line; // from 1
};

// Reads the text of a ".qav" file, as docs/timeline.md describes it. Throws ParseError.
Timeline parse(std::string_view text);

}
