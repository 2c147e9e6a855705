/*
 * Kills the game again and again during one quest and checks that the run goes on each time and is
 * paid once. Each life launches the whole game on the same folder, which stands for the phone's
 * storage, and takes up what the life before has left there. The first three run in child
 * processes until they are killed; the last runs in the test itself and finishes the quest.
 */
#include "desktop/pilot/AutoRider.h"
#include "desktop/pilot/shortcuts.h"
#include "game/battle/rules/BikeQuest.h"
#include "game/battle/rules/BikeState.h"
#include "game/battle/scene/BikeScene.h"
#include "game/userdata/UserData.h"
#include "tests/support/ChildProcess.h"
#include "tests/support/Game.h"
#include "tests/support/isAtHomeOrMap.h"

#include <random>

using namespace korvan;
using namespace support;
using Outcome = desktop::AutoRider::Outcome;

namespace {

// One life of the whole game, from its launch to the first scene after the title.
struct Life : Game {
    explicit Life(const TempFolder& phone)
        : Game(phone)
    {
        server.startAs("veteran");
        EXPECT_TRUE(desktop::enterGame(*this));
    }

    bool resumes() { return waitUntil(BikeScene::getRunning, 3 * PATIENCE); }

    long coinsAtTheServer()
    {
        // The edit is used for reading only and leaves the player as it is.
        long coins = 0;
        server.editPlayer([&](server::Player& player) { coins = player.info().integer("sc1"); });
        return coins;
    }

    BikeState& state = *BikeState::getInstance();
    desktop::AutoRider rider{ *this };
};

// The rider goes on from where `begin` has brought the run, until the process is killed. No such life hears that the
// run is over.
bool liveUntilKilled(const TempFolder& phone, const std::function<void(Life&)>& begin)
{
    std::random_device chance;
    // The moment of death differs from run to run, anywhere from 0 to 149,999 microseconds.
    const std::chrono::microseconds delay(chance() % 150'000);
    std::optional<Life> life;
    const auto setUp = [&] {
        // The fault is in place before the run is begun or resumed, so the server handles a report
        // but its answer never reaches the phone.
        life.emplace(phone).server.script("quest/end", fault::lostAnswer());
        begin(*life);
    };
    return killChildProcessAfter(delay, setUp, [&] { life->rider.rideFrame(); });
}

}

TEST(SuddenDeath, ARunOutlivesItsProcessAndIsPaidOnce)
{
    TempFolder phone;
    ASSERT_TRUE(liveUntilKilled(phone, [](Life& life) { ASSERT_TRUE(desktop::startQuest(life, "10102")); }));
    ASSERT_TRUE(liveUntilKilled(phone, [](Life& life) {
        ASSERT_TRUE(life.resumes());
        ASSERT_TRUE(life.rider.rideUntil([] { return BikeScene::getRunning()->getCurrentAction() != nullptr; }));
    }));
    ASSERT_TRUE(liveUntilKilled(phone, [](Life& life) {
        ASSERT_TRUE(life.resumes());
        ASSERT_TRUE(life.rider.rideUntil([&] { return !life.server.arrivals("quest/end").empty(); }));
    }));

    // The server has paid, and the phone doesn't know it.
    Life life(phone);
    ASSERT_TRUE(life.resumes());
    // The run must come back at the win, not in the battle before it, or the enemies would have to
    // be beaten again.
    EXPECT_EQ(BikeScene::getRunning()->getSceneState(), BikeSceneState::WinAnimation);
    const long paid = life.coinsAtTheServer();
    // The phone still holds the coins from before the run, so the server must be ahead by at least
    // what the quest has gained.
    EXPECT_GE(paid, UserData::getInstance()->getSC() + life.state.getQuest()->getTotalGainedSc1());

    ASSERT_EQ(life.rider.ride(), Outcome::WON);
    ASSERT_TRUE(desktop::leaveResult(life));
    ASSERT_TRUE(life.waitUntil(isAtHomeOrMap, 3 * Life::PATIENCE));
    // The win has been reported once more by now. The server may not have paid again, and the
    // phone must have caught up with it.
    EXPECT_EQ(life.coinsAtTheServer(), paid);
    EXPECT_EQ(UserData::getInstance()->getSC(), paid);
    EXPECT_EQ(life.state.load(), "");
}
