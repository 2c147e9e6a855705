#include "game/battle/ride/BikeActionController.h"
#include "game/battle/ride/BikeMapSequence.h"
#include "game/battle/rules/enemy/BikeEnemy.h"
#include "game/screens/home/HomeScene.h"
#include "game/userdata/settings/UserSettings.h"
#include "tests/battle/scene/LosingScreen.h"

#include <set>

using namespace korvan;
using namespace support;
using enum BikeSceneState;

namespace {

constexpr engine::Point MENU_BUTTON{ 1098, 600 };

class Pause : public testing::Test, protected LosingScreen {
protected:
    void choose(std::string_view text)
    {
        ASSERT_TRUE(tapText(text)) << text;
        wait(0.4f);
    }

    float bikePlace() const { return ride().getMapSequence().getCurrentPosition(); }

    // Rides on until the condition holds. Each state is interrupted as it begins: the game goes to the background, the
    // back key is pressed, and if that leaves a menu the player rides on.
    bool rideInterruptedUntil(const Condition& holds)
    {
        return waitUntil(
            [&] {
                if (BikeScene::getRunning() && met.insert(scene().getSceneState()).second)
                    interrupt();
                for (int i = 0; i < 20 && !holds() && isInAStateMet(); ++i)
                    rider.rideFrame();
                return holds();
            },
            4 * PATIENCE);
    }

    std::set<BikeSceneState> met, paused;

private:
    bool isInAStateMet() const { return BikeScene::getRunning() && met.contains(scene().getSceneState()); }

    void interrupt()
    {
        const engine::Ref interrupted(&scene());
        const BikeSceneState before = interrupted->getSceneState();
        interrupted->willResignActive();
        const bool hasMenu = interrupted->isPaused();
        back();
        if (!hasMenu)
            return;
        paused.insert(before);
        wait(1);
        EXPECT_EQ(interrupted->getSceneState(), before);
        EXPECT_TRUE(waitUntil([&] { return !interrupted->isPaused(); })) << BikeScene::getStateTag(before);
    }
};

}

TEST_F(Pause, TheMenuHoldsTheRunUntilThePlayerRidesOnOrGivesUp)
{
    ASSERT_TRUE(fight("10102"));
    wait(1);
    tap(MENU_BUTTON);
    ASSERT_TRUE(scene().isPaused());
    const float place = bikePlace(), clock = state.getTotalPlayTime();
    wait(1);
    savePicture("battle-paused");

    choose("Give up");
    back(); // closes the question, not the menu
    wait(2);
    choose("Ride on");
    EXPECT_EQ(bikePlace(), place);
    EXPECT_EQ(state.getTotalPlayTime(), clock);
    wait(1.3f);
    ASSERT_FALSE(scene().isPaused());
    EXPECT_FALSE(state.getPause());
    EXPECT_NE(bikePlace(), place);
    savePicture("battle-unpaused");

    allowInLog("");
    server.script("quest/end", fault::cut(), 1);
    tap(MENU_BUTTON);
    choose("Give up");
    choose("Yes");
    ASSERT_TRUE(answer("dialog_retry_or_go_top", "Yes"));
    ASSERT_TRUE(waitUntil(engine::runningSceneAs<HomeScene>));
    EXPECT_EQ(json::dump(server.arrivals("quest/end").back().params()).find("\"win\""), std::string::npos);
    EXPECT_EQ(state.load(), "");
    EXPECT_FALSE(state.getPause());
}

TEST_F(Pause, StoriesALossAContinueAndAGivingUpOutlastInterruptions)
{
    UserSettings::setStoryReplay(true);
    ASSERT_TRUE(start("10103"));
    const auto reaches = [&](BikeSceneState wanted) {
        return rideInterruptedUntil([&] { return scene().getSceneState() == wanted; });
    };
    ASSERT_TRUE(reaches(Idle));
    state.setHp(0);
    ASSERT_TRUE(reaches(LoseDialog));
    met.erase(LoseDialog);
    ASSERT_TRUE(reaches(LoseDialog));
    shown.back().onContinue();
    ASSERT_TRUE(reaches(Idle));
    ASSERT_TRUE(lose());
    shown.back().onGiveUp();
    ASSERT_TRUE(rideInterruptedUntil(engine::runningSceneAs<HomeScene>));

    for (const auto expected :
        { QuestStartNovel, LoseDialog, SendingContinue, SendingGaveUp, GaveUpWaitingForNextScene })
        EXPECT_TRUE(met.contains(expected) && !paused.contains(expected)) << BikeScene::getStateTag(expected);
    EXPECT_EQ(server.arrivals("quest/retry").size(), 1u);
    EXPECT_EQ(server.arrivals("quest/end").size(), 1u);
}

TEST_F(Pause, ABossThatComesCloseAndTheEndOfItsRunOutlastInterruptions)
{
    ASSERT_TRUE(start("20605"));
    rider.usesSkills = false;
    ASSERT_TRUE(rideInterruptedUntil([&] {
        if (!BikeScene::getRunning())
            return engine::runningSceneAs<HomeScene>() != nullptr;
        if (scene().getSceneState() != Idle || !state.enemyIsAlive())
            return false;

        // The boss lives just until it has come close and struck.
        const auto enemy = state.getCurrentEnemy();
        state.setHp(static_cast<float>(state.getMaxHp()));
        if (state.isLastBattle() && !(met.contains(ChangingToCloseMode) && met.contains(AnimationEnemy)))
            enemy->setHp(enemy->getMaxHp());
        else
            state.dealsDamageToEnemy(enemy->getHp(), false, 0);
        return false;
    }));

    for (const auto expected : { BossWarning, ChangingToCloseMode, AnimationEnemy, WinAnimation, QuestCleared })
        EXPECT_TRUE(paused.contains(expected)) << BikeScene::getStateTag(expected);
    EXPECT_TRUE(met.contains(Result) && !paused.contains(Result));
    EXPECT_EQ(server.arrivals("quest/end").size(), 1u);
}

TEST_F(Pause, ARefusedContinueCostsNothingAndLeadsBackToTheLoseScreen)
{
    allowInLog("");
    ASSERT_TRUE(fight("10102"));
    server.editPlayer([](server::Player& player) { player.sections.erase("hard_currency"); });
    ASSERT_TRUE(lose());
    shown.back().onContinue();
    ASSERT_TRUE(answer("OK"));
    savePicture("battle-continue-refused");
    ASSERT_TRUE(answer("(code ", "No"));
    EXPECT_EQ(trail, "title");

    ASSERT_TRUE(resume() && waitForState(LoseDialog));
    EXPECT_EQ(state.getContinueCount(), 0);
    shown.back().onGiveUp();
    EXPECT_TRUE(waitUntil(engine::runningSceneAs<HomeScene>));
}
