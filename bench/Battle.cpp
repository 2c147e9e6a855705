// The frames of whole runs in the real battle scene: the game's own time, with the automatic rider's on top.
#include "bench/Comparison.h"
#include "engine/graphics/Renderer.h"
#include "game/battle/rules/enemy/BikeEnemy.h"
#include "tests/support/BattleScreen.h"

#include <GLES2/gl2.h>

#include <chrono>
#include <span>

namespace {

using support::BattleScreen;

constexpr int MINUTE = 3600; // frames

// Neither side falls, so the fight lasts.
std::vector<double> timeFrames(const std::string& questId, int minutes, const std::function<void()>& afterFrame)
{
    BattleScreen screen(support::NORMAL_DISPLAY, "settled");
    if (!screen.fight(questId))
        throw std::runtime_error("The fight doesn't begin");
    screen.openRoad();

    std::vector<double> frames;
    auto before = std::chrono::steady_clock::now();
    const auto isOver = [&] {
        screen.state.setHp(screen.state.getMaxHp());
        screen.state.getCurrentEnemy()->setHp(INT_MAX);
        afterFrame();
        const auto now = std::chrono::steady_clock::now();
        frames.push_back(std::chrono::duration<double>(now - std::exchange(before, now)).count());
        return std::ssize(frames) == minutes * MINUTE;
    };
    if (!screen.rider.rideUntil(isOver, 61.f * minutes))
        throw std::runtime_error("The fight ends early");
    return frames;
}

double quantile(std::span<double> frames, double share)
{
    const auto place = frames.begin() + std::lround(share * (frames.size() - 1));
    std::ranges::nth_element(frames, place);
    return *place;
}

}

MEASUREMENT(BattleFrames)
{
    auto frames = timeFrames("10101", 10, [] {});
    const std::span all(frames);
    bench::compare("a frame of a run's tenth minute", quantile(all.last(MINUTE), 0.5), "one of its first",
        quantile(all.first(MINUTE), 0.5), 1.1);
    bench::limit("a frame of a run, at the median", quantile(all, 0.5), 1e-3);
    bench::limit("the slowest frame of a run", quantile(all, 1), 4e-3);
}

MEASUREMENT(BattleDrawnInSoftware)
{
    engine::Renderer& renderer = engine::Renderer::getInstance();
    size_t mostCalls = 0;
    auto frames = timeFrames("10101", 1, [&] {
        renderer.setRasterizing(true);
        glFinish();
        mostCalls = std::max(mostCalls, renderer.getStatistics().batches);
    });
    bench::limit(fmt::format("99 of 100 frames of a run, drawn in software (at most {} calls)", mostCalls),
        quantile(frames, 0.99), 16.7e-3);
}
