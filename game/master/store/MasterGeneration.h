#pragma once

#include <atomic>

namespace korvan {

// Which loading of the master tables is in force. Whoever keeps something derived from them keeps this beside it, and
// starts afresh when it is no longer the current one; so the store needn't know its caches, nor touch them from the
// thread of an update.
class MasterGeneration {
public:
    static MasterGeneration current()
    {
        MasterGeneration generation;
        generation.number = latest;
        return generation;
    }

    // For the store, after it has changed a table.
    static void advance() { ++latest; }

    bool operator==(const MasterGeneration&) const = default;

private:
    static inline std::atomic<unsigned> latest = 1;

    unsigned number = 0;
};

}
