/*
 * Measures how long the program takes to launch and how smoothly it starts up to the home screen.
 * A first and a second start share one device folder, so the second finds what the first stored.
 * The frames are paced as in a window, the longest is kept, and the second start is also split
 * into named shares by watching the title's state.
 */
#include "bench/Comparison.h"
#include "desktop/Folders.h"
#include "game/title/scene/OpeningScene.h"
#include "tests/support/ChildProcess.h"
#include "tests/support/Game.h"

#include <thread>

using namespace korvan;
using namespace support;
using Clock = std::chrono::steady_clock;

namespace {

constexpr std::chrono::microseconds FRAME{ 1'000'000 / 60 };
constexpr double PAUSE_BEFORE_HOME = 0.5;

// Each share lasts from its state to the next share's.
const std::map<TitleState, const char*> SHARES = {
    { TitleState::SHOW_START_BUTTON, "login" },
    { TitleState::TAP_START_BUTTON, "checks of the device" },
    { TitleState::CHECK_MAINTENANCE, "maintenance check" },
    { TitleState::UPDATE_USER_DATA, "user data" },
    { TitleState::SAVE_OPENING_STATE, "asset list and fonts" },
    { TitleState::BEFORE_RUNNING_APP, "home's files and scene" },
};

// Runs at 60 frames a second, as in a window, and keeps the longest frame.
class PacedGame : public Game {
public:
    using Game::Game;

    void runFrame(float seconds) override
    {
        std::this_thread::sleep_until(nextFrame);
        // A late frame moves the schedule to now, so it isn't followed by a burst of frames
        // catching up. If the next is due at 33 ms but begins at 50, the one after is due at 50,
        // not at 17 past 33.
        nextFrame = std::max(nextFrame + FRAME, Clock::now());
        // The sleep above stays outside the measured work.
        const double frame = bench::workOf([&] { Game::runFrame(seconds); });
        longestFrame = std::max(longestFrame, frame);
    }

    double longestFrame = 0;

private:
    Clock::time_point nextFrame = Clock::now();
};

void playFirstStart(const TempFolder& phone)
{
    PacedGame game(phone);
    ASSERT_TRUE(game.reachHome());
    // Checked before the wait below, so those three seconds don't count.
    bench::limit("longest frame of a first start, up to the home's first", game.longestFrame, 0.05);
    game.wait(3);
}

void playSecondStart(const TempFolder& phone)
{
    PacedGame game(phone);
    ASSERT_TRUE(game.reachTitle());

    // The first mark is set just before the tap, under the name of the map's first share.
    std::vector<std::pair<const char*, Clock::time_point>> marks{ { SHARES.begin()->second, Clock::now() } };
    game.tapToStart();
    ASSERT_TRUE(game.waitUntil([&] {
        // There may be no title, and states outside the table leave the current share running. A
        // mark is added when the share changes, not on each frame.
        auto share = game.title() ? SHARES.find(game.title()->getCurrentState()) : SHARES.end();
        if (share != SHARES.end() && share->second != marks.back().first)
            marks.emplace_back(share->second, Clock::now());
        return game.isAtHome();
    }));
    // The end mark is set back by the pause: home reached after 0.9 seconds counts as 0.4. It
    // needs no name, as it just closes the last share.
    marks.emplace_back("", Clock::now() - std::chrono::milliseconds(int(PAUSE_BEFORE_HOME * 1000)));

    auto secondsBetween = [](auto from, auto to) {
        return std::chrono::duration<double>(to.second - from.second).count();
    };
    bench::limit(
        "from the tap to home, less the pause after \"ready\"", secondsBetween(marks.front(), marks.back()), 0.5);
    // Each share is printed up to the next mark, so the loop stops before the last one.
    for (size_t index = 0; index + 1 < marks.size(); ++index)
        fmt::print("    {:<26}{:4.0f} ms\n", marks[index].first, 1000 * secondsBetween(marks[index], marks[index + 1]));
    bench::limit("longest frame of a second start, up to the home's first", game.longestFrame, 0.05);
}

}

// The real program, told to end after its first frame.
MEASUREMENT(Launch)
{
    TempFolder phone;
    const std::string command =
        fmt::format("'{}' --no-window --seconds 0.000001 --device '{}' --pictures '{}' >/dev/null",
            (desktop::buildFolder() / "bin/korvan").string(), phone.path(), phone.path());
    // The five launches share the folder, so later ones find what earlier ones left in it.
    // std::system returns when the command has ended, so the program's exit is in the time too.
    const double seconds = bench::fastestOf(5, [&] { EXPECT_EQ(std::system(command.c_str()), 0); });
    bench::limit("from process start to the splash's first frame", seconds, 0.4);
}

MEASUREMENT(StartUp)
{
    TempFolder phone;
    // The child process keeps the first start's memory apart, so the second begins with fresh
    // globals and shares just the folder. If the child fails, the second start isn't timed.
    ASSERT_TRUE(runInChildProcess([&] { playFirstStart(phone); }));
    playSecondStart(phone);
}
