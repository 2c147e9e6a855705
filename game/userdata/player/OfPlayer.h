#pragma once

#include <atomic>
#include <utility>

namespace korvan {

// For whoever brings the next player to the device.
class PlayersMemory {
public:
    // Every OfPlayer starts afresh.
    static void forget() { ++players; }

protected:
    static inline std::atomic<int> players = 0; // who have come since the start-up
};

// A value in memory that tells of one player. When another one comes to the device it starts afresh, so that nobody
// inherits it. It takes no lock.
template <class Value>
class OfPlayer : PlayersMemory {
public:
    Value& operator*() const
    {
        if (const int present = players; std::exchange(owner, present) != present)
            value = Value();
        return value;
    }
    Value* operator->() const { return &**this; }

private:
    mutable Value value{};
    mutable int owner = players;
};

}
