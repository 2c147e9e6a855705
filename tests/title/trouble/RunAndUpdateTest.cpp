// A run, and an update of the data, met by trouble at each call.
#include "desktop/pilot/shortcuts.h"
#include "game/Openers.h"
#include "game/battle/rules/BikeState.h"
#include "game/battle/scene/BikeScene.h"
#include "game/net/GameServerError.h"
#include "tests/title/trouble/CalmPlayer.h"
#include "tests/title/trouble/Trouble.h"

using namespace korvan;
using namespace support;

namespace {

constexpr char QUEST[] = "10102";
constexpr int STAMINA = 3;
constexpr int GEM_FOR_A_QUICK_RIDE = 1;

void ride(Game& game)
{
    // Expects the start to succeed, so it suits only the rows whose trouble comes later.
    // askForRide() leaves the outcome open, since there the start itself is struck.
    EXPECT_TRUE(desktop::startQuest(game, QUEST));
}

void askForRide(Game& game)
{
    desktop::requestQuest(game, QUEST);
}

void loseRide(Game& game)
{
    ride(game);
    // The HP may be cleared only once the ride is running and idle. CalmPlayer then continues the
    // lost ride, which leads to quest/retry.
    EXPECT_TRUE(CalmPlayer(game).playUntil(
        [] { return BikeScene::getRunning() && BikeScene::getRunning()->getSceneState() == BikeSceneState::Idle; }));
    BikeState::getInstance()->setHp(0);
}

void rideUntilOutdated(Game& game)
{
    // Only the first quest/end is refused. That makes the game update in the middle of a run, and
    // the user_data call of this update is the one the trouble strikes.
    game.server.script("quest/end", fault::error(GameServerError::MASTER_UPDATE_REQUIRED), 1);
    ride(game);
}

void updateAtHome(Game&)
{
    openers::pushMasterDataUpdate(false, [] { engine::Director::getInstance().popScene(); });
}

// A continued ride spends one gem and wins one, 1 - 1 = 0, so a continue paid twice would show as
// -1.
const Moment MOMENTS[] = {
    { "Start", "quest/start", askForRide, { { "gems", 0 }, { "stamina", 0 } } },
    { "Continue", "quest/retry", loseRide, { { "gems", GEM_FOR_A_QUICK_RIDE - 1 }, { "stamina", -STAMINA } } },
    { "Win", "quest/end", ride, { { "gems", GEM_FOR_A_QUICK_RIDE }, { "stamina", -STAMINA } } },
    { "UpdateInARun", "user_data", rideUntilOutdated, { { "gems", GEM_FOR_A_QUICK_RIDE }, { "stamina", -STAMINA } } },
    { "Update", "user_data", updateAtHome, { { "gems", 0 }, { "stamina", 0 }, { "units", 0 } } },
};

}

INSTANTIATE_TEST_SUITE_P(RunAndUpdate, Troubled, inEachTrouble(MOMENTS), nameOfTrouble);
