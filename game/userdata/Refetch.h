#pragma once

#include <atomic>

namespace korvan {

// An answer that got lost leaves the device in doubt about what the server has carried out. Before the next call it
// then fetches all of the player's data anew, and counts that here. `followRefetches` tells the screens.
class Refetch {
public:
    static int getCount() { return count; }
    static void noteDone() { ++count; }

private:
    static inline std::atomic<int> count = 0;
};

}
