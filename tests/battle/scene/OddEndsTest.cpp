/*
 * Plays through rare turns of a run: a party that falls right after its enemy, a pause during the
 * count-down, and a resume between two phases of a boss. Other tests look at what surrounds a run,
 * namely the unit voices after a quest without them and the assets. For these, the names fetched
 * beforehand are compared with those that the started battle asks for.
 */
#include "game/assets/AssetFileUtils.h"
#include "game/battle/rules/enemy/BikeEnemy.h"
#include "game/battle/scene/BikeLoadingScene.h"
#include "game/platform/sound/voices/UnitVoiceEngine.h"
#include "game/screens/results/BikeBattleResultLayer.h"
#include "tests/support/LosingScreen.h"

#include <gmock/gmock.h>

using namespace korvan;
using namespace support;
using enum BikeSceneState;

namespace {

class OddEnds : public testing::Test, protected LosingScreen {
protected:
    void fellEnemy() { state.dealsDamageToEnemy(state.getCurrentEnemy()->getHp(), false, 0); }
};

}

TEST_F(OddEnds, APartyThatFellAfterItsEnemyContinuesWithTheNextOne)
{
    ASSERT_TRUE(fight("10102"));
    fellEnemy();
    ASSERT_TRUE(lose());
    continueRun();
    // The fallen enemy stays beaten, so the continued run moves on to battle 1 and does not repeat
    // battle 0.
    ASSERT_TRUE(waitUntil([&] { return state.getBattleCount() == 1; }));
    EXPECT_TRUE(rider.rideUntil([&] { return scene().getSceneState() == ShowEnemy; }, 5));
}

TEST_F(OddEnds, ARunCanBePausedAgainWhileItsCountDownRuns)
{
    ASSERT_TRUE(fight("10101"));
    const auto hasButton = [&] { return shows("Ride on"); };
    const engine::Point menuButton(engine::visibleSize().width - 40, engine::visibleSize().height - 40);
    // The second tap must have no effect. If it had, the first pair would open the menu and close
    // it at once, and the later pair would close it and open it again.
    const auto doubleTap = [&] { tap(menuButton), tap(menuButton); };
    doubleTap();
    ASSERT_TRUE(hasButton());
    wait(1); // as any button, it takes no second tap at once
    doubleTap();
    ASSERT_FALSE(hasButton());
    wait(0.5f);
    // Falls into the count-down that the second pair of taps started.
    tap(menuButton);
    EXPECT_TRUE(hasButton());
    // Outlasts what was left of the old count-down, which must not close the menu that was just
    // opened again.
    wait(2);
    EXPECT_TRUE(hasButton()) << "the count-down ends with its menu";
}

TEST_F(OddEnds, ARunSavedBetweenTwoPhasesOfItsBossIsNotWon)
{
    ASSERT_TRUE(start("30605"));
    // The condition also fells each enemy as its fight begins. It holds right after the blow in
    // the last battle, so the ride stops while the boss is at 0 HP and its next phase has yet to
    // begin.
    ASSERT_TRUE(rider.rideUntil([&] {
        if (scene().getSceneState() != Idle || !state.enemyIsAlive())
            return false;
        fellEnemy();
        return state.isLastBattle();
    }));
    ASSERT_EQ(state.getCurrentEnemy()->getHp(), 0);
    scene().showPauseMenu();

    ASSERT_TRUE(resume());
    EXPECT_EQ(scene().getSceneState(), BossWarning);
    // HP above 0 shows that the next phase has come, where a run taken for won would have ended.
    EXPECT_TRUE(rider.rideUntil([&] { return state.getCurrentEnemy()->getHp() > 0; }, 30));
}

TEST_F(OddEnds, UnitsSpeakAgainAfterAQuestWithoutVoices)
{
    ASSERT_TRUE(start("20401"));
    EXPECT_FALSE(UnitVoiceEngine::getInstance()->isUnitVoiceEnabled());
    open(SceneBase::create());
    EXPECT_TRUE(UnitVoiceEngine::getInstance()->isUnitVoiceEnabled());
}

TEST_F(OddEnds, TheResultsPicturesAreFetchedBeforeARunButOnlyReadAfterIt)
{
    ASSERT_TRUE(start("10101"));
    AssetNames result, later;
    BikeBattleResultLayer::getRequiredAssets(result);
    const AssetNames all = BikeLoadingScene::getEveryAsset(later);
    // The call above returns all names and fills the second set with those that are read later.
    // The result's pictures have to be in both.
    EXPECT_TRUE(std::ranges::includes(all, result));
    EXPECT_TRUE(std::ranges::any_of(
        later, [](const std::string& name) { return name.starts_with("ui/bike_result/") && name.ends_with(".png"); }));
}

TEST_F(OddEnds, WhatARunNeedsIsFetchedOnceItsQuestIsPicked)
{
    // A far enemy on a road with pulsars; a camouflaged one; a supporter who transforms; a time limit; traps and items;
    // the practice ride, with company.
    for (const char* questId : { "20101", "20605", "20012", "40604", "40102", "70001" }) {
        AssetNames fetched, later, missing;
        BikeLoadingScene::getPickedQuestAssets(fetched, questId);
        ASSERT_TRUE(start(questId));
        // What remains is needed by the started battle but was not in the list made from the
        // quest's id alone. The fetched names are expanded to files first, as the two sides would
        // otherwise not match.
        std::ranges::set_difference(BikeLoadingScene::getEveryAsset(later), AssetFileUtils::expandAssetFiles(fetched),
            std::inserter(missing, missing.end()));
        std::erase_if(missing, [](const std::string& name) { // these ship with the game
            return name.starts_with("common/") || name.starts_with("sound/se/") || name.starts_with("sound/me/");
        });
        EXPECT_THAT(missing, testing::IsEmpty()) << questId;
    }
}
