/*
 * Puts a boss's road on a bare scene and asks for its supporters: even with the quest marked as
 * multi, the supporter list must come up and not a choice of mode.
 */
#include "game/app/SceneBase.h"
#include "game/master/raids/bosses/RaidEnemyMaster.h"
#include "game/screens/raid/boss/RaidDeckLayer.h"
#include "game/screens/raid/boss/RaidSupporterLayer.h"
#include "tests/support/Game.h"
#include "tests/support/Masters.h"

using namespace korvan;

// Also when the next screen must be fetched first.
TEST(RaidDeck, ABossIsRiddenAloneThoughItsQuestIsForSeveral)
{
    support::Game game;
    game.server.startAs("veteran");
    ASSERT_TRUE(game.reachHome());
    support::Masters::loadSample();
    support::Masters::put("quest", R"([{ "id": "450101", "play_type": "multi" }])");

    const auto road = RaidDeckLayer::create(nullptr, { .enemy = RaidEnemyMaster::get("1") });
    game.open(korvan::SceneBase::create()); // where nothing else opens meanwhile
    engine::runningScene()->addChild(road);
    // The road must be in the running scene by now, as the layer it opens is looked for there.
    road->showSupporter();
    EXPECT_TRUE(game.waitUntil([&] { return game.findFront<RaidSupporterLayer>() != nullptr; }));
    EXPECT_TRUE(road->isOnStage());
}
