/*
 * Logs the player out while something is still under way and checks that its late end does not
 * disturb the title or the next visit. The fixture brings a settled player to the board, starts a
 * request whose answer is held, goes to the title through the SDK helper and only then lets the
 * answer go. Holding the answer fixes the order of events, so the tests don't depend on how fast
 * either side is.
 */
#include "game/Openers.h"
#include "game/app/openScreen.h"
#include "game/assets/AssetFileUtils.h"
#include "game/assets/AutoAsset.h"
#include "game/battle/rules/BikeQuest.h"
#include "game/flow/SceneManager.h"
#include "game/platform/sdk/SdkJniHelper.h"
#include "game/screens/events/rankings/RankingDeckDialog.h"
#include "game/screens/quest/world/ChapterScene.h"
#include "game/screens/quest/world/SectionScene.h"
#include "game/screens/quest/world/StoryScene.h"
#include "game/screens/shop/ShopTierDialog.h"
#include "game/title/scene/OpeningScene.h"
#include "game/title/steps/Installation.h"
#include "game/ui/dialogs/AbsDialog.h"
#include "game/userdata/UserData.h"
#include "game/userdata/settings/UserSettings.h"
#include "tests/support/Game.h"
#include "tests/support/HeldAnswer.h"
#include "tests/support/putRaid.h"
#include "tests/title/RestlessPlayer.h"

using namespace engine;
using namespace korvan;
using namespace support;
using namespace std::chrono_literals;

namespace {

constexpr int STORY_BUTTON = 40;

// A delay of nothing stands for an ordinary answer, so that cases with and without a fault can
// share one parameter.
const server::Fault NONE = fault::slow(0ms);

// What is under way on the home when the publisher's SDK leads the player to the title.
class LogOut : public testing::Test {
protected:
    LogOut()
    {
        game.allowInLog("");
        game.server.startAs("settled");
    }

    // A failed ASSERT here returns from this method alone; a caller that must stop as well wraps
    // the call in ASSERT_NO_FATAL_FAILURE.
    void reachBoard()
    {
        ASSERT_TRUE(game.reachHome());
        ASSERT_TRUE(RestlessPlayer(game, "log-out", 1).findWayHome());
        game.settle();
    }

    void logOut()
    {
        SdkJniHelper::getInstance()->goToTitle();
        ASSERT_TRUE(game.waitUntil([this] { return game.title(); }));
    }

    // The server answers only when the title is there.
    void logOutAfter(const std::function<void()>& ask, const std::string& path, const server::Fault& outcome)
    {
        // The answer must be held before anything asks for it. Waiting for isAsked proves that the
        // request is really out when the player leaves, and the pause after letGo gives a late
        // callback the time to do its harm before the caller looks.
        HeldAnswer answer(game.server, path, outcome);
        ask();
        ASSERT_TRUE(game.waitUntil([&] { return answer.isAsked(); }));
        logOut();
        answer.letGo();
        game.settle();
        game.wait(1);
        game.server.behave();
    }

    void tapStory() { ASSERT_TRUE(game.tap(game.find({ STORY_BUTTON }))); }

    // As after an update of the content, or on a first visit.
    static void forgetStoryFiles()
    {
        AssetNames files = filesOf<SectionScene>();
        files.merge(filesOf<ChapterScene>());
        const AssetNames all = AssetFileUtils::expandAssetFiles(files);
        autoasset::AutoAsset::getInstance()->forgetDownloads({ all.begin(), all.end() });
    }

    void endWonRaid()
    {
        // The raid put on the server and the one named in the quest below share the ID "r9", which
        // ties the battle's end to the reward that is waiting.
        putWonRaid(game.server, UserData::getInstance()->getID(), "r9", 48000);
        UserSettings::setLastAccessedRaidEvent("10001");
        const auto battle = SceneParams::create();
        battle->setIsWin(true);
        battle->setIsRaid(true);
        battle->setShowRaidResult(true);
        battle->setBikeQuest(BikeQuest::createFromJson(
            json::parse(R"({ "questMasterId": "10101", "raidId": "r9", "enemyList": [{ "enemy_master_id": "1" }] })")
                .get()));
        SceneManager::getInstance()->startBattleEnd(battle);
    }

    Game game;
};

TEST_F(LogOut, AnAnswerThatComesAtTheTitleOpensNothing)
{
    const auto openDeck = [] { RankingDeckDialog::open("1", UserData::getInstance()->getID(), false); };
    const struct {
        std::function<void()> ask;
        std::string path;
        server::Fault outcome;
    } CASES[] = {
        { ShopTierDialog::open, "payment/product_list", NONE },
        { ShopTierDialog::open, "payment/product_list", fault::noAnswer() },
        { openDeck, "ranking/user/deck", NONE },
        { [this] { endWonRaid(); }, "raid/reward/earn", NONE },
        { [this] { endWonRaid(); }, "raid/reward/earn", fault::noAnswer() },
    };
    // The cases share one game: each finds it at the title where the one before has left it, so
    // reachBoard has to lead back first. The trace gives the index, because several cases have the
    // same path.
    for (const auto& each : CASES) {
        SCOPED_TRACE(testing::Message() << "case " << &each - CASES << ": " << each.path);
        ASSERT_NO_FATAL_FAILURE(reachBoard());
        ASSERT_NO_FATAL_FAILURE(logOutAfter(each.ask, each.path, each.outcome));
        ASSERT_TRUE(game.title());
        ASSERT_FALSE(game.findFront<AbsDialog>());
    }
}

TEST_F(LogOut, AnUpdateThatIsLeftLeavesTheTitlesOwnAlone)
{
    reachBoard();
    // Two updates overlap here, and each has a hold of its own: this one catches the request of
    // the update that is left, the later one that of the title.
    HeldAnswer left(game.server, "masterdata/*");
    installation::requireMasterUpdate();
    openers::pushMasterDataUpdate(false, [] {});
    ASSERT_TRUE(game.waitUntil([&] { return left.isAsked(); }));
    logOut();
    ASSERT_TRUE(game.reachTitle());

    HeldAnswer own(game.server, "masterdata/*");
    game.tapToStart();
    ASSERT_TRUE(game.waitUntil([&] { return own.isAsked(); }));
    left.letGo();
    // The log line shows that the abandoned update has been dealt with while the title's own is
    // still held. Letting both go at once would leave their order to chance.
    ASSERT_TRUE(game.waitUntil([this] { return game.log.count("is not installed") > 0; }));
    own.letGo();
    EXPECT_TRUE(game.waitForHome());
}

TEST_F(LogOut, TheTitleDoesntWaitForAnUpdateOfThePlayersDataThatIsLeft)
{
    reachBoard();
    HeldAnswer left(game.server, "user_data");
    openers::pushMasterDataUpdate(false, [] {});
    ASSERT_TRUE(game.waitUntil([&] { return left.isAsked(); }));
    logOut();
    const auto isReady = [this] { return game.title()->getCurrentState() == TitleState::SHOW_START_BUTTON; };
    // The held answer is not let go before this check, so the button can't come from the old call
    // ending well; and 20 seconds are too short for it to come from the call being given up.
    EXPECT_TRUE(game.waitUntil(isReady, 20s)) << "a silent server's call is given up after 30";
}

// However the download ends that the player has left behind.
class LeftStory : public LogOut, public testing::WithParamInterface<bool> {};

TEST_P(LeftStory, OpensAgain)
{
    reachBoard();
    forgetStoryFiles();
    logOutAfter([this] { tapStory(); }, "assets/*", GetParam() ? NONE : fault::status(503));
    // Neither end of the download may show a dialog at the title, not even the failure with status
    // 503.
    EXPECT_FALSE(game.findFront<AbsDialog>());

    reachBoard();
    tapStory();
    EXPECT_TRUE(game.waitUntil([] { return runningSceneAs<StoryScene>(); }));
}

// The parameter true becomes "Arrives" and false "Fails" in the names of the tests.
INSTANTIATE_TEST_SUITE_P(Download, LeftStory, testing::Bool(),
    [](const auto& arrives) { return std::string(arrives.param ? "Arrives" : "Fails"); });

}
