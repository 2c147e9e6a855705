#pragma once

#include "content/builder/source/Line.h"

namespace content {

// Gathers faults, so that whoever has written the sources hears of all at once.
class Faults {
public:
    // Runs a check, and keeps the fault that it throws.
    void gather(const std::function<void()>& check);

    // Throws those that were kept, a line each.
    void report() const;

private:
    std::vector<std::string> messages; // a family of rows stands on one line, and has the same fault there
};

}
