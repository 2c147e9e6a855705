#include "bench/Comparison.h"
#include "engine/graphics/TextureCache.h"
#include "game/userdata/duels/DeathPartyCurrent.h"
#include "tests/support/HubScreen.h"

#include <numeric>

namespace {

constexpr double BUILD_BUDGET = 0.1;
constexpr double FRAME_BUDGET = 0.0015;
constexpr int FRAMES_A_MINUTE = 3600; // in which every timer of the board comes round
constexpr int ROUNDS = 5;

// Each frame's own best time, so that only what the game does in every round counts.
std::vector<double> timeFramesOfAMinute(support::HubScreen& town)
{
    std::vector<double> frames(FRAMES_A_MINUTE, 1);
    for (int round = 0; round < ROUNDS; ++round) {
        town.enterWholeHome();
        town.step(30);
        for (double& frame : frames)
            frame = std::min(frame, bench::timeOf([&] { town.step(); }));
    }
    return frames;
}

}

// The fullest home there is: everything unlocked, in the middle of an event.
MEASUREMENT(Home)
{
    support::HubScreen town;
    town.unlockEverything();
    town.startFestival();
    town.putDuel(korvan::DeathPartyCurrent::RUNNING, 5000);
    town.setFinishedRaids(2);

    auto build = [&] { town.enterWholeHome(); };
    bench::limit("Building the home for the first time, up to its first frame", bench::timeOf(build), BUILD_BUDGET);

    double again = 1;
    for (int round = 0; round < ROUNDS; ++round) {
        town.leave();
        engine::TextureCache::getInstance().removeUnused();
        again = std::min(again, bench::timeOf(build));
    }
    bench::limit("Building the home again, its pictures read anew", again, BUILD_BUDGET);

    const std::vector<double> frames = timeFramesOfAMinute(town);
    bench::limit(
        "A frame of the home at rest", std::reduce(frames.begin(), frames.end()) / FRAMES_A_MINUTE, FRAME_BUDGET);
    bench::limit("The longest such frame of a minute", std::ranges::max(frames), FRAME_BUDGET);
}
