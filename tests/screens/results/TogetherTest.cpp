#include "game/base/CurrencyUtil.h"
#include "game/battle/rules/BattleResultManager.h"
#include "game/userdata/UserData.h"
#include "tests/screens/results/SharedWin.h"

using namespace korvan;
using namespace support;

namespace {

std::string describePlayer()
{
    const auto* player = UserData::getInstance();
    return fmt::format("Lv {}, {} gems, {} drops, {} chips", player->getLevel(), player->getHC(),
        CurrencyUtil::getFormatedSc1(player->getSC()), player->getSC2());
}

// All that a result of so many riders shows, up to where it leads.
void playThrough(engine::Size display, int partners, const std::string& questId = "20001")
{
    SharedWin run(display);
    ASSERT_TRUE(run.win(partners, questId));
    ASSERT_TRUE(run.showResult());
    run.wait(3);
    run.savePicture(fmt::format("together-{}-arrival", partners));
    std::string counted;
    int step = 0;
    run.tapThrough([&] {
        counted = run.readHeader();
        run.savePicture(fmt::format("together-{}-{}", partners, ++step));
    });
    EXPECT_FALSE(run.scene());
    EXPECT_EQ(counted, describePlayer());
    EXPECT_EQ(run.server.arrivals("multi/quest/reward_result").size(), 1u);
    EXPECT_EQ(run.server.arrivals("multi/quest/reward_result").at(0).status, 200);
    EXPECT_FALSE(run.room.game.isInRoom());
    EXPECT_FALSE(BattleResultManager::getInstance()->getLocalResultUser());
}

}

TEST(Together, ThreeRidersSeeAllThatTheServerGave)
{
    playThrough(NORMAL_DISPLAY, 2);
}

TEST(Together, TwoRidersSeeItOnAWideDisplayWithFourMissions)
{
    playThrough(WIDE_DISPLAY, 1, "20401");
}

TEST(Together, WhoeverIsLeftAloneStillHasAResult)
{
    playThrough(NORMAL_DISPLAY, 0);
}

TEST(Together, ARunWhoseRidersAreUnknownEndsWithANotice)
{
    SharedWin run;
    ASSERT_TRUE(run.win(1));
    BattleResultManager::getInstance()->resetData();
    const engine::Ref<engine::Scene> battle(engine::runningScene());
    BattleResultScene::open(*SceneBase::getRunning(), { run.quest });
    run.wait(1);
    run.savePicture("together-unknown");
    ASSERT_TRUE(run.tapText("OK"));
    EXPECT_TRUE(run.waitUntil([&] { return engine::runningScene() != battle; }));
    EXPECT_EQ(run.server.arrivals("multi/quest/reward_result").size(), 1u);
    EXPECT_FALSE(run.room.game.isInRoom());
}
