/*
 * Simulates ten seconds of displays with different refresh rates and checks the frame starts that
 * FramePace hands back. The times are computed instead of read from a clock, so nothing really
 * waits, and the fixed random seed makes a run repeatable. The test compares the number of frames,
 * whether some were held back, and the gaps between them.
 */
#include "engine/frame/FramePace.h"

#include <gtest/gtest.h>

#include <random>

using engine::FramePace;
using namespace std::chrono_literals;

namespace {

using Clock = FramePace::Clock;

constexpr auto SPAN = 10s;

// A display that asks for the next frame at its first refresh after the last one was drawn.
struct Display {
    double refreshesPerSecond;
    Clock::duration jitter;
    Clock::duration drawing;

    // When the frames of ten seconds began, and how many of them had to wait.
    std::vector<Clock::time_point> draw(int& waits) const
    {
        FramePace pace;
        std::mt19937 random(1);
        std::vector<Clock::time_point> starts;
        const Clock::time_point begin(1h);
        for (int refresh = 0;;) {
            const auto regular = std::chrono::duration<double>(refresh / refreshesPerSecond);
            const auto late = jitter * (random() % 1000) / 1000;
            const auto now = begin + std::chrono::duration_cast<Clock::duration>(regular) + late;
            if (now >= begin + SPAN)
                return starts;
            starts.push_back(pace.begin(now));
            // begin() may answer with a later time than it was given, and that difference is the
            // wait.
            waits += starts.back() > now;
            const std::chrono::duration<double> drawn = starts.back() + drawing - begin;
            // The next refresh is the first one after drawing ends, and at least one further on.
            // At 120 Hz a frame begun at 16.7 ms and drawn for 5 ms ends at 21.7 ms, which is
            // refresh 2.6, so the next is number 3 at 25 ms.
            refresh = std::max(refresh + 1, static_cast<int>(std::ceil(drawn.count() * refreshesPerSecond)));
        }
    }
};

}

TEST(FramePace, DrawsSixtyFramesASecondAtMostAndNeverHoldsUpADisplayOfSixty)
{
    const struct {
        Display display;
        int frames;
        bool waits;
    } cases[] = {
        { { 30, 1ms, 5ms }, 300, false },
        { { 60, 0ms, 5ms }, 600, false },
        { { 60, 4ms, 5ms }, 600, false },
        { { 60.5, 1ms, 5ms }, 605, false },
        { { 90, 1ms, 5ms }, 600, true },
        { { 120, 1ms, 5ms }, 600, true },
        { { 144, 1ms, 5ms }, 600, true },
    };
    for (const auto& [display, frames, waits] : cases) {
        int waited = 0;
        const auto starts = display.draw(waited);
        EXPECT_NEAR(starts.size(), frames, 2) << display.refreshesPerSecond;
        EXPECT_EQ(waited > 0, waits) << display.refreshesPerSecond;
        // Gaps are checked only where frames are held back, and the first ten frames are left out.
        for (size_t frame = 10; waits && frame < starts.size(); ++frame)
            ASSERT_NEAR(std::chrono::duration<double>(starts[frame] - starts[frame - 1]).count(), 1 / 60.0, 0.001)
                << display.refreshesPerSecond << " at " << frame;
    }
}
