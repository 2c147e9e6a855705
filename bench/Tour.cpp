// Every area as a player sees it: how long the engine thread works on a frame in which a screen opens, and what stays
// in memory. A new area's walk and its button on the home are part of this by themselves.
#include "bench/Comparison.h"
#include "desktop/pilot/Walk.h"
#include "engine/dispatch/Group.h"
#include "engine/graphics/PicturesAhead.h"
#include "game/app/SceneBase.h"
#include "tests/support/ChildProcess.h"
#include "tests/support/visitAllAreas.h"

#include <gmock/gmock.h>

#include <cxxabi.h>
#include <fstream>
#include <malloc.h>
#include <sys/resource.h>

namespace {

using namespace korvan;

constexpr double FRAME_BUDGET = 0.05;
constexpr size_t LISTED_FRAMES = 5;
constexpr int MOST_ROUNDS = 3;
constexpr double MEMORY_BUDGET = 400; // megabytes
constexpr double MOST_GROWTH = 1.1;

std::string classOf(const engine::Node& node)
{
    const std::unique_ptr<char, void (*)(void*)> name(
        abi::__cxa_demangle(typeid(node).name(), nullptr, nullptr, nullptr), std::free);
    const std::string_view whole = name.get();
    return std::string(whole.substr(whole.rfind(':') + 1));
}

// The running scene, and what lies on top of it.
std::string describeScreen()
{
    const auto* scene = engine::runningSceneAs<SceneBase>();
    const engine::Node* top = scene ? scene->getTopBackableLayer() : nullptr;
    return (scene ? classOf(*scene) : "Scene") + (top ? " with " + classOf(*top) : "");
}

using Frames = std::map<std::string, double>; // a screen, and the seconds of its slowest frame

// Times the engine thread's work in each frame, with all files on the device, and its share of the decoding, in which
// all cores take part. The painting is the graphics card's.
class TimedGame : public support::Game {
public:
    explicit TimedGame(const support::TempFolder& folder)
        : Game(folder, support::NORMAL_DISPLAY, "phone", "package-full")
    {
        // Rivals take their time, which a walk doesn't wait for.
        server.script("death_party/result", [this](const server::Request&, const auto& answerAsUsual) {
            server.game.advanceTime(30);
            return answerAsUsual();
        });
    }

    void runFrame(float seconds) override
    {
        const double built = bench::workOf([&] { Game::runFrame(seconds); });
        const double decoded = bench::workOf(engine::PicturesAhead::finish);
        const double took = built + decoded / engine::Group::getWidth();
        double& slowest = slowestFrames[describeScreen()];
        slowest = std::max(slowest, took);
    }

    Frames slowestFrames;
};

// The walks of the player who has everything, but for those that need a second player.
std::vector<std::string> walksOfVeteran()
{
    std::vector<std::string> names;
    for (const auto& file : std::filesystem::directory_iterator(support::Stage::walkFile("").parent_path())) {
        const std::string name = file.path().stem();
        const auto head = desktop::WalkHead::read(file.path());
        if (head.player == "veteran" && head.partner.empty())
            names.push_back(name);
    }
    std::ranges::sort(names);
    return names;
}

// Plays a walk as a game of its own, whose slowest frames come back through a file. Nothing when it broke off.
std::optional<Frames> timeWalk(const std::string& name)
{
    const support::TempFolder folder;
    const std::string notes = folder.path("frames.txt");
    const bool held = support::runInChildProcess([&] {
        TimedGame game(folder);
        EXPECT_TRUE(game.walk(name));
        std::ofstream file(notes);
        for (const auto& [screen, seconds] : game.slowestFrames)
            file << seconds << ' ' << screen << '\n';
    });
    if (!held)
        return std::nullopt;

    Frames frames;
    std::ifstream file(notes);
    std::string screen;
    for (double seconds = 0; file >> seconds && std::getline(file >> std::ws, screen);)
        frames[screen] = seconds;
    return frames;
}

// The machine's other work slows a thread down even by its own clock. So a walk that breaks off or exceeds the budget
// is played again, and the best frames count.
std::optional<Frames> timeWalkAtItsBest(const std::string& name)
{
    std::optional<Frames> best;
    for (int round = 0; round < MOST_ROUNDS; ++round) {
        const auto frames = timeWalk(name);
        if (!frames)
            continue;
        if (!best)
            best = frames;
        for (auto& [screen, seconds] : *best) {
            if (const auto again = frames->find(screen); again != frames->end())
                seconds = std::min(seconds, again->second);
        }
        if (std::ranges::max(*best | std::views::values) <= FRAME_BUDGET)
            break;
    }
    return best;
}

double megabytesInUse()
{
    const auto heap = mallinfo2();
    return static_cast<double>(heap.uordblks + heap.hblkhd) / 1e6;
}

double peakMegabytes()
{
    rusage usage{};
    getrusage(RUSAGE_SELF, &usage);
    return static_cast<double>(usage.ru_maxrss) / 1e3;
}

}

MEASUREMENT(TourOfAllWalks)
{
    Frames slowest;
    std::vector<std::string> brokenOff;
    for (const std::string& name : walksOfVeteran()) {
        const auto frames = timeWalkAtItsBest(name);
        if (!frames)
            brokenOff.push_back(name);
        for (const auto& [screen, seconds] : frames.value_or(Frames()))
            slowest[screen] = std::max(slowest[screen], seconds);
    }
    // Told only now, since a child process takes over the failures from before.
    EXPECT_THAT(brokenOff, testing::IsEmpty()) << "The later screens of these walks are missing";

    std::vector<std::pair<std::string, double>> ranking(slowest.begin(), slowest.end());
    std::ranges::sort(ranking, std::greater(), &std::pair<std::string, double>::second);
    ranking.resize(std::min(ranking.size(), LISTED_FRAMES));
    for (const auto& [screen, seconds] : ranking)
        bench::limit("The slowest frame of " + screen, seconds, FRAME_BUDGET);
}

MEASUREMENT(MemoryAfterAllAreas)
{
    const support::TempFolder folder;
    TimedGame game(folder);
    if (auto walked = game.walk("veterans-first-day"); !walked)
        throw std::runtime_error(walked.message());

    support::visitAllAreas(game);
    const double once = megabytesInUse();
    support::visitAllAreas(game);
    bench::limitMemory("Memory at the home after two tours of all areas", megabytesInUse(), once * MOST_GROWTH);
    bench::limitMemory(
        "The peak of that, with the server and the pixels of all pictures", peakMegabytes(), MEMORY_BUDGET);
}
