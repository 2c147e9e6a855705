/*
 * Plays the gacha against a test server and checks where the player arrives and what the draw
 * leaves behind. The first two tests hand the whole path to Game::walk, while the other two push
 * the top scene themselves and start a draw through SelectedButton. One of them keeps downloads
 * waiting and shows a notice over them; the other ends its process during the movie and reads the
 * player's data in a new game on the same folder.
 */
#include "engine/files/Files.h"
#include "game/app/loading/AssetDownloadLayer.h"
#include "game/assets/AutoAsset.h"
#include "game/base/Resources.h"
#include "game/master/gacha/GachaUtil.h"
#include "game/screens/gacha/GachaMovieScene.h"
#include "game/screens/gacha/GachaScratchScene.h"
#include "game/screens/gacha/GachaTopScene.h"
#include "game/ui/dialogs/CommonDialog.h"
#include "game/userdata/UserData.h"
#include "tests/support/ChildProcess.h"
#include "tests/support/Game.h"

#include <fstream>
#include <thread>

using namespace engine;
using namespace korvan;

namespace {

// Takes a file from the device. No other comes until the returned hold has gone.
std::shared_ptr<void> holdBack(support::Game& game, const std::string& name)
{
    auto* assets = autoasset::AutoAsset::getInstance();
    files::remove(assets->getLocalAssetPath(name));
    assets->forgetDownloads({ name });
    // Only the lifetime of this bool counts, its value is never read.
    const auto hold = std::make_shared<bool>();
    // The script keeps a weak pointer, so it doesn't prolong the hold itself. When the caller's
    // pointer goes, the loop ends and the usual answer follows, also for later requests. The
    // pattern makes other assets wait too, not just the one that was removed.
    game.server.script("assets/*", [held = std::weak_ptr(hold)](const server::Request&, const auto& answerAsUsual) {
        while (!held.expired())
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        return answerAsUsual();
    });
    return hold;
}

}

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

    // The file goes after the button has appeared and before it is tapped, so the tap has to start
    // a download. The notice is shown while that download still waits, and the hold ends with the
    // lambda, which lets the files come.
    const auto interruptWhatFollows = [&](const char* button, Resources::QAV needed) {
        ASSERT_TRUE(game.waitForText(button));
        game.wait(0.5f);
        const auto hold = holdBack(game, Resources::getPath(needed));
        game.tapText(button);
        ASSERT_TRUE(game.waitUntil([&] { return game.findFront<AssetDownloadLayer>(); }));
        CommonDialog::create(nullptr, "The server couldn't be reached.")->show();
    };
    interruptWhatFollows("Pay 50", Resources::QAV::Lottery);
    ASSERT_TRUE(game.waitForText("Skip"));
    game.wait(0.5f);
    game.tapText("Skip");
    interruptWhatFollows("OK", Resources::QAV::LotteryScratch);
    EXPECT_TRUE(game.waitUntil(runningSceneAs<GachaScratchScene>));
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
        // The child shares no memory with the test, so the numbers travel through a file. The
        // temporary stream is closed at the end of the statement, long before the process ends.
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
    // With 300 gems and 40 units before the draw, 250 and 50 must be there now, though the movie
    // was cut off.
    EXPECT_EQ(UserData::getInstance()->getHC(), gems - 50);
    EXPECT_EQ(UserData::getInstance()->getUnitBoxSize(), units + 10);
    EXPECT_EQ(GachaUtil::getRestScratchIds(), std::vector<std::string>{ "1" }) << "the stamp waits in the gacha menu";
}
