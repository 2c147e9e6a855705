#pragma once

#include <chrono>

namespace engine {

// Keeps the game at 60 frames a second on displays that ask for more, and lets those of 60 alone, although they ask a
// little too early at times.
class FramePace {
public:
    using Clock = std::chrono::steady_clock;

    // When the frame that is asked for at `now` begins: at once, or once its turn has come.
    Clock::time_point begin(Clock::time_point now);

private:
    Clock::time_point due;
};

}
