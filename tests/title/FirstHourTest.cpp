/*
 * Plays the opening of the game as a new player meets it, then one lesson that comes later. A
 * server set up as "new" or "veteran" decides where a test begins, the pilot shortcuts bring the
 * game to a ride, and what counts afterwards is read from the player's data, from the asset store
 * or from the screen. The ride's assets are checked by where they lie, since a file without a
 * preloaded path would have to be downloaded first.
 */
#include "desktop/pilot/AutoRider.h"
#include "desktop/pilot/readStory.h"
#include "desktop/pilot/shortcuts.h"
#include "game/assets/AutoAsset.h"
#include "game/battle/scene/BikeLoadingScene.h"
#include "game/battle/scene/BikeScene.h"
#include "game/master/tutorial/TutorialContentMaster.h"
#include "game/userdata/UserData.h"
#include "tests/support/Game.h"
#include "tests/support/HeldAnswer.h"

#include <gmock/gmock.h>

// On the wide display; the lessons' own walks are on the normal one.
TEST(FirstHour, LeadsThroughEveryLessonToAFreeHome)
{
    support::Game game(support::WIDE_DISPLAY);
    EXPECT_TRUE(game.walk("first-hour"));

    const auto* player = korvan::UserData::getInstance();
    EXPECT_EQ(
        player->getTutorialProgress(), player->getTargetProgressByTutorialType(korvan::TutorialType::BIKE_TRAP_WATER));
    EXPECT_FALSE(player->getCurrentTutorialContent()) << "the next lesson waits in the harbour";
}

TEST(FirstHour, BeginsWithARideThatShipsWithTheGame)
{
    support::Game game;
    game.server.startAs("new");
    ASSERT_TRUE(desktop::enterGame(game));
    ASSERT_TRUE(desktop::readStory(game));
    ASSERT_TRUE(game.waitUntil(korvan::BikeScene::getRunning));

    korvan::AssetNames stories, missing;
    for (const std::string& name : korvan::BikeLoadingScene::getEveryAsset(stories)) {
        if (autoasset::AutoAsset::getInstance()->getPreloadedAssetPath(name).empty())
            missing.insert(name);
    }
    EXPECT_THAT(missing, testing::IsEmpty()) << "belongs into content/package.txt";
}

TEST(FirstHour, TheTitleSaysThatItWorksUntilTheFirstRideBegins)
{
    support::Game game;
    game.server.startAs("new");
    // This has to exist before the tap, so that the request for the ride meets it; while the
    // answer is held back, the title stays and its text can be read.
    support::HeldAnswer ride(game.server, "quest/start");
    ASSERT_TRUE(game.reachTitle());
    game.tapToStart();
    ASSERT_TRUE(game.waitUntil([&] { return ride.isAsked(); }));
    game.wait(12); // the title's words about the city come first
    EXPECT_TRUE(game.shows("Setting up"));
}

TEST(FirstHour, ATrapIsTaughtByItsOwnQuestAlone)
{
    support::Game game;
    game.server.startAs("veteran");
    game.server.editPlayer([](server::Player& player) { player.info().set("tutorial_progress", 9); });
    ASSERT_TRUE(game.reachHome());
    const auto ridesTo = [&](const char* questId) {
        EXPECT_TRUE(desktop::startQuest(game, questId));
        game.wait(2);
        game.savePicture(std::string("trap-lesson-") + questId);
        EXPECT_EQ(desktop::AutoRider(game).ride(), desktop::AutoRider::Outcome::WON);
        return korvan::UserData::getInstance()->getTutorialProgress();
    };
    // The order matters: the won ride of 10101 must leave the progress at 9, and its result must
    // be left before 20101 can begin and raise it to 10.
    EXPECT_EQ(ridesTo("10101"), 9);
    EXPECT_TRUE(desktop::leaveResult(game));
    EXPECT_EQ(ridesTo("20101"), 10);
}
