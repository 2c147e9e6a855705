/*
 * Drives the opening from its first story to its saved end, against a scripted server and on two
 * display sizes. The fixture starts a player for whom the opening counts as seen; tests that need
 * it unseen change the server's record before they go home. From there a test gets into the ride,
 * forces the last attack through the manager, lets the ending play and then asks both sides: the
 * manager and the enemy table in the game, and the stored setting on the server. Failing and slow
 * answers are scripted just before the call that meets them.
 */
#include "desktop/pilot/AutoRider.h"
#include "desktop/pilot/readStory.h"
#include "game/battle/scene/BikeScene.h"
#include "game/master/enemies/EnemyMaster.h"
#include "game/title/OpeningManager.h"
#include "game/title/look/TitleView.h"
#include "game/title/opening/OpeningSettings.h"
#include "game/title/scene/OpeningScene.h"
#include "game/ui/dialogs/CommonDialog.h"
#include "game/userdata/UserData.h"
#include "game/userdata/opening/OpeningRun.h"
#include "game/userdata/settings/UserSettings.h"
#include "tests/support/Game.h"

using namespace korvan;
using namespace support;

namespace {

constexpr char ORDINARY_ENEMY[] = "1";

class Opening : public testing::Test {
protected:
    explicit Opening(engine::Size display = NORMAL_DISPLAY)
        : game(display)
    {
        game.server.startAs("settled");
    }

    // Cuts the battle short: the enemy has attacked often enough at once.
    void reachTheLastAttack()
    {
        // Riding comes first, since the attacks count towards a battle that has begun. The seven
        // calls follow each other with no frame between them, and the slowed state must hold right
        // after the last. An ASSERT here leaves only this helper, while the calling test goes on,
        // marked as failed.
        ASSERT_TRUE(game.waitUntil([] { return BikeScene::getRunning() != nullptr; }, 3 * Stage::PATIENCE));
        desktop::AutoRider(game).rideFor(2);
        for (int attack = 0; attack < 7; ++attack)
            opening.enemyAttack();
        EXPECT_TRUE(opening.isSlowDownState());
    }

    // Like everybody else in the tests, the player has seen it.
    void forgetOpening()
    {
        game.server.editPlayer([](server::Player& player) {
            player.find("user_setting", "setting_id", std::to_string(openingSettings::OPENING)).set("status", 0);
        });
    }

    void startFromTheWorlds()
    {
        // The record has to change before the game goes home, or the player would arrive there
        // with the opening already seen.
        forgetOpening();
        ASSERT_TRUE(game.reachHome());
        opening.startOpening();
        ASSERT_TRUE(desktop::readStory(game));
    }

    static bool isOver()
    {
        // The flag alone would not do: the ordinary enemy must also have its 900 hit points, so
        // that no value of the opening's battle stays in the table that later rides use.
        return !OpeningRun::getInstance()->getIsOpeningPlaying() && EnemyMaster::get(ORDINARY_ENEMY)->getMaxHp() == 900;
    }

    bool serverKnowsOf(int openingSetting)
    {
        // The callback only reads here. It writes to a local by reference, so it has to run before
        // editPlayer() returns.
        int status = 0;
        game.server.editPlayer([&](server::Player& player) {
            status = player.find("user_setting", "setting_id", std::to_string(openingSetting)).integer("status");
        });
        return status == openingSettings::SEEN;
    }

    void returnToTitle()
    {
        opening.returnToTitle(false);
        game.wait(0.3f);
        ASSERT_TRUE(game.reachTitle());
    }

    // Of what plays by itself.
    void savePictures(const std::string& name, int count, float secondsApart)
    {
        // The wait comes before each picture: three pictures two seconds apart are taken 2, 4 and
        // 6 seconds after the call, with names ending in 1, 2 and 3.
        for (int picture = 1; picture <= count; ++picture) {
            game.wait(secondsApart);
            game.savePicture(name + std::to_string(picture));
        }
    }

    // Members are built in this order, so the game stands before the manager is asked for.
    Game game;
    OpeningManager& opening = *OpeningManager::getInstance();
};

class OpeningOnWideDisplay : public Opening {
protected:
    OpeningOnWideDisplay()
        : Opening(WIDE_DISPLAY)
    {
    }
};

TEST_F(Opening, IsToldAndPlayedByTouch)
{
    EXPECT_TRUE(game.walk("opening"));
    EXPECT_TRUE(isOver());
    EXPECT_TRUE(opening.hasSaved());
    EXPECT_TRUE(serverKnowsOf(openingSettings::OPENING));
}

TEST_F(Opening, HasASecretSequelForThoseWhoWaitAtTheTitle)
{
    EXPECT_TRUE(game.walk("secret-opening"));
    EXPECT_TRUE(serverKnowsOf(openingSettings::SECRET_OPENING));
}

// The end is reached while the server gives no answer to the setting. The game must still leave
// the ride and count the opening as ended. Once the server behaves again, the way from the title
// to home must bring the missing save.
TEST_F(Opening, GoesOnWhenTheServerNeverHearsOfItsEnd)
{
    startFromTheWorlds();
    reachTheLastAttack();

    // Whatever the enemy still does, it calls nothing off; and its frost may have gone by itself.
    opening.enemyModeChange();
    EXPECT_TRUE(opening.getScreenEffect());
    EXPECT_TRUE(opening.isSlowDownState());
    // The stop belongs to one id: it outlasts the end of the enemy's story for 800002, while 10101
    // is not stopped.
    ASSERT_TRUE(game.waitUntil([&] { return opening.isStopState("800002"); }));
    opening.enemyNovelFinish();
    EXPECT_TRUE(opening.isStopState("800002"));
    EXPECT_FALSE(opening.isStopState("10101"));

    savePictures("opening-end-", 3, 2);

    game.allowInLog("");
    game.server.script("user/setting", fault::noAnswer());
    // The ride may end only after the sixth request, so the scene is checked after the count.
    ASSERT_TRUE(game.waitUntil([&] { return game.server.arrivals("user/setting").size() == 6; }, 3 * Stage::PATIENCE));
    ASSERT_TRUE(game.waitUntil([] { return !BikeScene::getRunning(); }));
    game.settle();
    EXPECT_TRUE(isOver());
    EXPECT_TRUE(opening.isEnd());
    EXPECT_EQ(UserSettings::getOpeningState(), OpeningManager::END);

    // The server must answer again before the title is left, since hasSaved() is expected to turn
    // true on the way home.
    game.server.behave();
    returnToTitle();
    game.tapToStart();
    ASSERT_TRUE(game.waitForHome());
    EXPECT_TRUE(opening.hasSaved());
    EXPECT_TRUE(serverKnowsOf(openingSettings::OPENING));
}

TEST_F(Opening, ThatCantBeginLeadsHomeAndLeavesNothingBehind)
{
    ASSERT_TRUE(game.reachHome());
    // An empty scene takes the place of home, so that waitForHome() below can't be content with
    // the home that was there before.
    engine::Director::getInstance().replaceScene(SceneBase::create());
    game.settle();
    game.allowInLog("");
    game.server.script("quest/start", fault::error(10380101));
    opening.startOpening();
    game.wait(0.1f);
    // The second start comes while the first is under way and must not send another quest/start.
    opening.startOpening();
    ASSERT_TRUE(game.waitUntil([&] { return game.findFront<CommonDialog>(); }));
    EXPECT_EQ(game.server.arrivals("quest/start").size(), 1u);

    game.wait(0.5f);
    // The back key must leave this dialog open, because only its OK leads on to home.
    game.back();
    game.wait(0.5f);
    ASSERT_TRUE(game.findFront<CommonDialog>()) << "nothing would follow it";
    game.settle(); // the spinner of another call would take the tap
    game.tapText("OK");
    ASSERT_TRUE(game.waitForHome());
    EXPECT_TRUE(isOver());
}

TEST_F(Opening, ThatStillWaitsForTheServerNeverComesOverTheTitle)
{
    forgetOpening();
    ASSERT_TRUE(game.reachHome());
    game.server.script("quest/start", fault::slow(std::chrono::seconds(3)));
    opening.startOpening();
    ASSERT_TRUE(game.waitUntil([&] { return !game.server.arrivals("quest/start").empty(); }));
    returnToTitle();
    game.settle();
    // Five seconds outlast the three by which the answer is held back, so it comes in while the
    // title is shown.
    game.wait(5);
    EXPECT_TRUE(game.title());
    EXPECT_TRUE(isOver());
}

// The sequel goes through the title twice: two stories lead back to it, a tap there starts the
// ride, and two more stories after the last attack lead to it again.
TEST_F(OpeningOnWideDisplay, ComesAgainForThoseWhoWaitAtTheTitle)
{
    ASSERT_TRUE(game.reachHome());
    UserSettings::setStartSecretOpening(true);
    returnToTitle();

    game.runFrame(0);
    game.runFrame(98);
    EXPECT_EQ(game.title()->getNextState(), TitleState::SHOW_START_BUTTON);
    ASSERT_TRUE(desktop::readStory(game, "waited a long while"));
    game.savePicture("secret-opening-1-story");
    ASSERT_TRUE(desktop::readStory(game));

    ASSERT_TRUE(game.reachTitle());
    game.wait(1);
    game.savePicture("secret-opening-2-title");
    game.tapToStart();
    reachTheLastAttack();
    savePictures("secret-opening-end-", 3, 3);
    ASSERT_TRUE(desktop::readStory(game, "never arrived"));
    game.savePicture("secret-opening-3-last-story");
    ASSERT_TRUE(desktop::readStory(game));

    ASSERT_TRUE(game.reachTitle());
    EXPECT_TRUE(isOver());
    EXPECT_TRUE(opening.hasSaved());
    EXPECT_TRUE(UserSettings::isFinishedSecretOpening());
    EXPECT_TRUE(serverKnowsOf(openingSettings::SECRET_OPENING));
}

TEST_F(OpeningOnWideDisplay, CanBeginAtTheTitle)
{
    forgetOpening();
    ASSERT_TRUE(game.reachHome());
    returnToTitle();
    game.title()->getView()->hideStartButton();
    // The battle may be requested only once the title has reported READY_FOR_OPENING; the
    // preparation has its own state and may take a while.
    game.title()->request(TitleState::PREPARE_OPENING_BATTLE);
    ASSERT_TRUE(game.waitUntil(
        [&] { return game.title()->getCurrentState() == TitleState::READY_FOR_OPENING; }, 3 * Stage::PATIENCE));
    game.wait(1);
    game.savePicture("title-ready");

    game.title()->request(TitleState::OPENING_BATTLE);
    savePictures("title-opening-", 3, 5);
    ASSERT_TRUE(desktop::readStory(game));
    reachTheLastAttack();
    savePictures("title-opening-end-", 5, 5);
    // The save is awaited rather than a scene, since isOver() is asked right after it.
    ASSERT_TRUE(game.waitUntil([&] { return opening.hasSaved(); }, 3 * Stage::PATIENCE));
    EXPECT_TRUE(isOver());
}

}
