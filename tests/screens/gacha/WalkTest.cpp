#include "game/app/loading/AssetDownloadLayer.h"
#include "game/master/gacha/GachaUtil.h"
#include "game/screens/gacha/GachaMovieScene.h"
#include "game/screens/gacha/GachaScratchScene.h"
#include "game/screens/gacha/GachaTopScene.h"
#include "game/ui/dialogs/CommonDialog.h"
#include "game/userdata/UserData.h"
#include "tests/support/ChildProcess.h"
#include "tests/support/Game.h"

#include <fstream>

using namespace engine;
using namespace korvan;

TEST(GachaWalk, DrawsScratchesAndExchanges)
{
    support::Game game;
    EXPECT_TRUE(game.walk("gacha"));
}

TEST(GachaWalk, TheLessonBringsAColleagueAndEndsAtTheDecks)
{
    support::Game game;
    ASSERT_TRUE(game.walk("gacha-lesson"));
    EXPECT_TRUE(game.waitUntil([] { return !UserData::getInstance()->getCurrentTutorialContent(); }));
}

// Such as the error of a purchase that still goes on. Nothing but the game itself leads on from a draw.
TEST(GachaWalk, NoticesDoNotHoldUpADrawWhileItsFilesAreDownloaded)
{
    support::Game game;
    game.server.startAs("veteran");
    ASSERT_TRUE(game.reachHome());
    GachaTopSceneFactory::create(0, [](const auto& scene) { Director::getInstance().pushScene(scene); });
    ASSERT_TRUE(game.waitUntil(runningSceneAs<GachaTopScene>));
    const auto gacha = Gacha2::get("1");
    runningSceneAs<GachaTopScene>()->SelectedButton({ gacha, gacha->getMultipleGacha(), 50, 10, true });

    int notices = 0;
    const auto interrupt = [&] {
        if (!game.findFront<AssetDownloadLayer>() || game.findFront<CommonDialog>())
            return;
        CommonDialog::create(nullptr, "The server could not be reached.")->show();
        ++notices;
    };
    for (const char* button : { "Pay 50", "Skip", "OK" }) {
        ASSERT_TRUE(game.waitForText(button));
        game.wait(0.5f);
        game.tapText(button);
        std::ignore = game.waitUntil([&] {
            interrupt();
            return desktop::Pilot::isIdle();
        });
    }
    EXPECT_TRUE(game.waitUntil(runningSceneAs<GachaScratchScene>));
    EXPECT_GT(notices, 0);
}

TEST(GachaWalk, ADrawWhoseMovieNeverEndedIsInTheBoxAfterARestart)
{
    support::TempFolder folder;
    const std::string file = folder.path("before");
    ASSERT_TRUE(support::runInChildProcess([&] {
        support::Game game(folder);
        game.server.startAs("veteran");
        ASSERT_TRUE(game.reachHome());
        const UserData* player = UserData::getInstance();
        std::ofstream(file) << player->getHC() << " " << player->getUnitBoxSize();

        GachaTopSceneFactory::create(0, [](const auto& scene) { Director::getInstance().pushScene(scene); });
        ASSERT_TRUE(game.waitUntil(runningSceneAs<GachaTopScene>));
        const auto gacha = Gacha2::get("1");
        runningSceneAs<GachaTopScene>()->SelectedButton({ gacha, gacha->getMultipleGacha(), 50, 10, true });
        ASSERT_TRUE(game.waitForText("Pay 50"));
        game.wait(0.5f);
        game.tapText("Pay 50");
        ASSERT_TRUE(game.waitUntil(runningSceneAs<GachaMovieScene>));
    }));

    long gems = 0, units = 0;
    std::ifstream(file) >> gems >> units;
    support::Game game(folder);
    ASSERT_TRUE(game.reachHome());
    EXPECT_EQ(UserData::getInstance()->getHC(), gems - 50);
    EXPECT_EQ(UserData::getInstance()->getUnitBoxSize(), units + 10);
    EXPECT_EQ(GachaUtil::getRestScratchIds(), std::vector<std::string>{ "1" }) << "the stamp waits in the gacha menu";
}
