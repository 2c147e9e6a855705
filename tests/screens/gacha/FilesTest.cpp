/*
 * Leads a player through the gacha screens in one long run: home, menu, movie, result, stamp card
 * and its details. Each stop waits for its scene to run and then lets it stand for a moment, so
 * that files it asks for late are asked for as well. The order matters, because what an earlier
 * screen has fetched is there for the later ones.
 */
#include "game/master/owned/Unit2.h"
#include "game/screens/gacha/GachaMenuLayer.h"
#include "game/screens/gacha/GachaMovieScene.h"
#include "game/screens/gacha/GachaNextSceneParameters.h"
#include "game/screens/gacha/GachaScratchDetailScene.h"
#include "game/screens/gacha/GachaScratchScene.h"
#include "game/screens/gacha/drawing/GachaResultScene.h"
#include "game/screens/home/HomeScene.h"
#include "game/screens/home/hub/HomeLayer.h"
#include "game/userdata/UserData.h"
#include "game/userdata/gacha/Envelope.h"
#include "game/userdata/units/Artifact.h"
#include "tests/support/Game.h"

#include <fmt/format.h>

using namespace engine;
using namespace korvan;

namespace {

template <class Scene>
testing::AssertionResult reach(support::Game& game)
{
    const bool isThere = game.waitUntil([] { return runningSceneAs<Scene>() != nullptr; });
    // The wait comes in either case, and gives the scene a second to load what it shows.
    game.wait(1);
    // The shift binds tighter than the conditional, so the scene's name is added to the failure
    // alone.
    return isThere ? testing::AssertionSuccess() : testing::AssertionFailure() << typeid(Scene).name();
}

bool marksNewOnes(const GachaMenuLayer* menu)
{
    // No menu counts as no marks. A row of another type would throw at the cast to a reference,
    // and so fail the test loudly.
    return menu && std::ranges::any_of(menu->getItems(), [](const auto& row) {
        return dynamic_cast<MenuItemNode&>(*row).getNewSprite()->isVisible();
    });
}

// A unit and an artifact of the player, as if they had just been drawn.
GachaMovieScene::Items getPost()
{
    // Both boxes need at least one item, which the "veteran" player has to bring along.
    const auto& player = *UserData::getInstance();
    const std::string envelopes =
        fmt::format(R"([{{ "type": "unit", "unit_id": "{}" }}, {{ "type": "artifact", "artifact_id": "{}" }}])",
            player.getUnitBox().front()->getID(), player.getArtifactBox().front()->getID());
    return Envelope::createList(json::parse(envelopes).get());
}

}

// On a phone that has only what each screen asks for. What one forgets is in the log, which fails the test.
TEST(GachaFiles, AreAllFetchedByTheScreensThatNeedThem)
{
    support::Game game;
    game.server.startAs("veteran");
    ASSERT_TRUE(game.reachHome());
    game.settle();

    runningSceneAs<HomeScene>()->getHomeLayer()->onGachaPressed();
    game.settle();
    EXPECT_TRUE(marksNewOnes(game.findFront<GachaMenuLayer>())) << "they count as seen once the menu is open";

    Director::getInstance().pushScene(SceneBase::create());
    game.step(2);
    GachaMovieScene::play(getPost(), std::make_shared<GachaNextSceneParameters>());
    ASSERT_TRUE(reach<GachaMovieScene>(game));
    game.drag(visibleSize().center(), visibleSize().center() + Point(140, 0));
    // Fourteen taps, 1.5 seconds apart, give the movie 21 seconds to get through two items. Taps
    // that are left over must not leave the result, which is expected right after them.
    for (int next = 0; next < 14; ++next) {
        game.wait(1.5f);
        game.tap(Point(300, 200));
    }
    ASSERT_TRUE(reach<GachaResultScene>(game));

    GachaScratchScene::replaceRunningScene("1", {});
    ASSERT_TRUE(reach<GachaScratchScene>(game));
    GachaScratchDetailScene::open("1");
    ASSERT_TRUE(reach<GachaScratchDetailScene>(game));
}
