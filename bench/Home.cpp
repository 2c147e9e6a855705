#include "bench/Comparison.h"
#include "engine/graphics/TextureCache.h"
#include "game/screens/home/HomeScene.h"
#include "game/userdata/duels/DeathPartyCurrent.h"
#include "tests/support/HubScreen.h"

#include <numeric>

namespace {

constexpr double BUILD_BUDGET = 0.1;
constexpr double FRAME_BUDGET = 0.0015;
constexpr int FRAMES_A_MINUTE = 3600; // in which every timer of the board comes round
constexpr int FRAMES_OF_ARRIVAL = 5;
constexpr int ROUNDS = 5;

// The longest frame from the tap until the home has settled.
double timeWayHome(support::HubScreen& town)
{
    town.leave();
    engine::TextureCache::getInstance().removeUnused();
    double longest = bench::timeOf(
        [] { korvan::HomeScene::returnToHome([](auto& home) { home.setOutOfControlStateStart(true); }); });
    for (int frame = 0; frame < FRAMES_OF_ARRIVAL; ++frame)
        longest = std::max(longest, bench::timeOf([&] { town.step(); }));
    return longest;
}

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

    bench::limit("The longest frame of the first way to the home", timeWayHome(town), BUILD_BUDGET);
    double again = 1;
    for (int round = 0; round < ROUNDS; ++round)
        again = std::min(again, timeWayHome(town));
    bench::limit("The longest frame of a way back, the pictures read anew", again, BUILD_BUDGET);

    const std::vector<double> frames = timeFramesOfAMinute(town);
    bench::limit(
        "A frame of the home at rest", std::reduce(frames.begin(), frames.end()) / FRAMES_A_MINUTE, FRAME_BUDGET);
    bench::limit("The longest such frame of a minute", std::ranges::max(frames), FRAME_BUDGET);
}
