#pragma once

#include "engine/dispatch/Queue.h"

#include <chrono>
#include <thread>

namespace support {

// Does for the queues what a frame does, for tests that need no stage.
inline void pump()
{
    engine::engineQueue().drain();
    engine::mainQueue().drain();
}

// Pumps until `isDone` holds. False when that hasn't happened within `patience` of real time.
[[nodiscard]] inline bool pumpUntil(
    const std::function<bool()>& isDone, std::chrono::seconds patience = std::chrono::seconds(30))
{
    auto end = std::chrono::steady_clock::now() + patience;
    for (pump(); !isDone(); pump()) {
        if (std::chrono::steady_clock::now() > end)
            return false;
        std::this_thread::sleep_for(std::chrono::microseconds(200));
    }
    return true;
}

}
