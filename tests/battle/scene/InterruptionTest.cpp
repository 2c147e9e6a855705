#include "tests/support/BattleScreen.h"

#include <random>

using namespace korvan;
using support::BattleScreen;
using Outcome = desktop::AutoRider::Outcome;

TEST(Interruption, TheBackKeyAndTheBackgroundInEveryStateLeaveARunThatGoesOn)
{
    BattleScreen screen;
    ASSERT_TRUE(screen.start("10101"));
    std::set<BikeSceneState> met;
    int pauses = 0;
    while (screen.rider.rideUntil([&] { return !met.contains(screen.scene().getSceneState()); })) {
        BikeScene& scene = screen.scene();
        met.insert(scene.getSceneState());
        if (screen.rider.getOutcome() != Outcome::RIDING)
            break;
        scene.willResignActive();
        if (!scene.isPaused())
            continue;

        ++pauses;
        const BikeSceneState before = scene.getSceneState();
        screen.back();
        screen.back(); // stops the count-down again
        screen.wait(4);
        ASSERT_TRUE(scene.isPaused());
        EXPECT_EQ(scene.getSceneState(), before);
        screen.back();
        ASSERT_TRUE(screen.waitUntil([&] { return !scene.isPaused(); }));
    }
    EXPECT_EQ(screen.rider.getOutcome(), Outcome::WON);
    EXPECT_GE(pauses, 4);
}

TEST(Interruption, ARunDroppedAtRandomMomentsIsResumedAndReportedOnce)
{
    BattleScreen screen;
    ASSERT_TRUE(screen.start("10102"));
    screen.state.saveAndWait();
    std::mt19937 chance(7);
    std::uniform_real_distribution<float> seconds(0.5f, 9);
    const auto isSending = [&] { return screen.scene().getSceneState() == BikeSceneState::SendingQuestCleared; };
    for (int drops = 0; drops < 6 && !screen.rider.rideUntil(isSending, seconds(chance)); ++drops) {
        ASSERT_TRUE(screen.resume());
        EXPECT_GT(screen.state.getHp(), 0);
    }
    EXPECT_EQ(screen.rider.ride(), Outcome::WON);
    EXPECT_EQ(screen.server.arrivals("quest/end").size(), 1u);
    EXPECT_EQ(screen.state.load(), "");
}
