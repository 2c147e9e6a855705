/*
 * Checks that files are on the device before the player needs them. One test counts the scenes
 * that had to wait for a download while a game visits its areas, the other follows the files of
 * one quest through its preloading and a change of supporter. Both let the game do its own
 * fetching and look at the outcome, through the layer on top of the scene or through the asset
 * store.
 */
#include "game/app/SceneBase.h"
#include "game/app/loading/AssetDownloadLayer.h"
#include "game/assets/AssetPreloader.h"
#include "game/assets/AutoAsset.h"
#include "game/battle/rules/QuestStart.h"
#include "game/battle/scene/BikeLoadingScene.h"
#include "game/master/owned/Unit2.h"
#include "game/screens/quest/QuestConfirmLayer.h"
#include "game/screens/quest/world/MainStoryScene.h"
#include "game/userdata/UserData.h"
#include "game/userdata/friends/Friend.h"
#include "game/userdata/quests/QuestSupporter.h"
#include "tests/support/visitAllAreas.h"
#include "tests/title/RestlessPlayer.h"

using namespace korvan;
using namespace support;

namespace {

// Notes the scenes that a download has held up. The story about the worlds is fetched when it is told.
class ImpatientGame : public Game {
public:
    void runFrame(float seconds) override
    {
        Game::runFrame(seconds);
        const auto* scene = engine::runningSceneAs<SceneBase>();
        if (!scene)
            return;
        const bool isWaiting = dynamic_cast<AssetDownloadLayer*>(scene->getTopBackableLayer());
        // Exchanging the flag finds the frame on which a wait ends: layer seen, seen, gone gives
        // one entry, on the third frame. It names the scene that runs then, so one wait is noted
        // once, however many frames it lasts.
        if (std::exchange(wasWaiting, isWaiting) && !isWaiting && !dynamic_cast<const MainStoryScene*>(scene))
            waitedFor.emplace_back(typeid(*scene).name());
    }

    std::vector<std::string> waitedFor;

private:
    bool wasWaiting = false;
};

class FirstTaps : public testing::TestWithParam<const char*> {};

}

TEST_P(FirstTaps, OpenEachAreaOfAFreshPhoneWithoutADownload)
{
    ImpatientGame game;
    game.server.startAs(GetParam());
    ASSERT_TRUE(game.reachHome());
    ASSERT_TRUE(RestlessPlayer(game, "first-taps", 1).findWayHome());
    game.settle();

    // Downloads on the way to the home are allowed, so whatever they have noted is dropped before
    // the visits begin.
    game.waitedFor.clear();
    visitAllAreas(game);
    if (UserData::getInstance()->isBikeGarageUnlocked())
        EXPECT_TRUE(game.walk("to-garage")); // no road of the board leads there
    EXPECT_THAT(game.waitedFor, testing::IsEmpty());
}

// What the quest itself needs is fetched once it is picked.
TEST(FirstRide, WithALentUnitFindsItsFilesOnceItIsChosen)
{
    Game game;
    game.server.startAs("veteran");
    ASSERT_TRUE(game.reachHome());
    QuestChoice choice = *QuestStart::of("10101");
    // The choice is captured by reference, so a supporter set later changes which files are asked
    // for. A name for which no file exists counts as there, or the wait for it could never end.
    const auto hasFiles = [&] {
        AssetNames files;
        BikeLoadingScene::getPickedQuestAssets(files, "10101", choice.supporter);
        const auto* assets = autoasset::AutoAsset::getInstance();
        return std::ranges::all_of(
            files, [&](const auto& name) { return assets->getFileAvailable(name) || !assets->getFileExists(name); });
    };
    AssetPreloader::preloadUpcomingQuest("10101");
    ASSERT_TRUE(game.waitUntil(hasFiles));

    const auto& friends = UserData::getInstance()->getFriendBox();
    const auto lender = std::ranges::find(friends, "Heron", [](const auto& each) { return each->getName(); });
    ASSERT_NE(lender, friends.end());
    choice.supporter = std::make_shared<QuestSupporter>(*lender);
    // Proves that the lender brings files that are still absent; without this the last wait could
    // succeed at once and show nothing about the dialog.
    ASSERT_FALSE(hasFiles());
    QuestConfirmLayer::open(Asker(), choice);
    EXPECT_TRUE(game.waitUntil(hasFiles));
}

INSTANTIATE_TEST_SUITE_P(
    Of, FirstTaps, testing::Values("graduate", "veteran"), [](const auto& player) { return player.param; });
