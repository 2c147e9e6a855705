#include "engine/frame/FramePace.h"

#include <algorithm>

namespace engine {

using namespace std::chrono_literals;

namespace {
constexpr FramePace::Clock::duration INTERVAL = 1'000'000'000ns / 60;
constexpr FramePace::Clock::duration EARLIEST = 2ms; // before its turn, a frame still begins at once
}

FramePace::Clock::time_point FramePace::begin(Clock::time_point now)
{
    const auto start = due - now > EARLIEST ? due : now;
    // After a late frame the next may come sooner. Early ones are followed a little, since many a display of 60
    // draws 60.1.
    const auto early = std::max(due - start, Clock::duration());
    due = std::max(due + INTERVAL - early / 4, start);
    return start;
}

}
