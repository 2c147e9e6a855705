#pragma once

#include <atomic>

namespace korvan {

// The time from one title to the next. Kept beside something that is under way, it tells whether the player has left
// since. Then nobody waits for the outcome, and it must open nothing.
class Visit {
public:
    bool isOver() const { return number != latest; }

    // The way leads to the title.
    static void endAll() { ++latest; }

private:
    static inline std::atomic<int> latest = 0;
    int number = latest;
};

}
