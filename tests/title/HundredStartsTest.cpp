#include "game/Openers.h"
#include "game/assets/AssetFileUtils.h"
#include "game/master/MasterData.h"
#include "game/title/SplashScene.h"
#include "game/title/scene/OpeningScene.h"
#include "game/title/steps/Installation.h"
#include "game/userdata/UserData.h"
#include "tests/title/Player.h"

#include <random>
#include <thread>

using namespace korvan;
using namespace support;

namespace {

constexpr int PROCESSES = 20;
constexpr int STARTS_PER_PROCESS = 5;
constexpr int MOST_FAILURES_PER_START = 6;

// A line on which every answer is late and, while there is bad luck left, every third goes wrong.
class BadLine {
public:
    explicit BadLine(unsigned seed)
        : random(seed)
    {
    }

    void refill() { failuresLeft = MOST_FAILURES_PER_START; }
    void mend() { failuresLeft = 0; }

    server::Response answer(const server::Request& request, const std::function<server::Response()>& usual)
    {
        const server::Fault faults[] = { fault::noAnswer(), fault::lostAnswer(), fault::cut(), fault::status(500),
            fault::status(503), fault::wrongBytes() };
        std::this_thread::sleep_for(std::chrono::milliseconds(roll(request.path.starts_with("assets/") ? 3 : 25)));
        if (roll(3) != 0 || --failuresLeft < 0)
            return usual();
        return faults[roll(std::size(faults))](request, usual);
    }

private:
    size_t roll(size_t sides)
    {
        std::lock_guard lock(mutex);
        return random() % sides;
    }

    std::mutex mutex;
    std::mt19937 random;
    std::atomic<int> failuresLeft = 0;
};

// What may have happened to the device between two starts.
const std::function<void()> MISHAPS[] = {
    [] {},
    installation::requireMasterUpdate,
    [] { AssetFileUtils::deleteFile(AssetFileUtils::getCurrentDefinitionPath()); },
    [] { UserData::getInstance()->setID(""); },
};

class HundredStarts : public testing::TestWithParam<int> {};

// The first start of a process is a launch on a new phone, the others are returns to the title. Each is thrown back
// to the title once, at any moment, so that answers arrive for a scene that has gone.
TEST_P(HundredStarts, ReachHomeOverABadLineAndLeaveNothingBehind)
{
    std::mt19937 random(GetParam());
    auto line = std::make_shared<BadLine>(random());
    Game game;
    game.allowInLog("");
    game.server.script("*", std::bind_front(&BadLine::answer, line));

    for (int start = 0; start < STARTS_PER_PROCESS; ++start) {
        ASSERT_TRUE(game.reachTitle());
        line->refill();
        Player player(game);
        player.onFrame = [&game, framesLeft = std::make_shared<int>(random() % 150)] {
            if ((*framesLeft)-- == 0 && game.title())
                openers::returnToTitle();
        };
        const auto trail = player.play();
        ASSERT_EQ(trail.back(), "home") << testing::PrintToString(trail);
        EXPECT_TRUE(MasterData::getInstance()->loadSucceeded());
        EXPECT_GT(UserData::getInstance()->getUnitBoxSize(), 0);

        // The home fetches its supporters, and rightly shows a dialog on any scene when that keeps failing.
        line->mend();
        game.open(SceneBase::create());
        game.settle();
        game.wait(0.5f); // its cover against double taps goes
        EXPECT_EQ(engine::Node::getLiveCount(), 1) << "more than the empty scene is left after start " << start;

        MISHAPS[random() % std::size(MISHAPS)]();
        openers::returnToTitle();
    }
}

INSTANTIATE_TEST_SUITE_P(Title, HundredStarts, testing::Range(0, PROCESSES));

}
