/*
 * Runs one battle at different frame lengths, so that its pace has to follow elapsed time and not
 * the number of frames. The first test compares how long six queued attacks take at two frame
 * rates, the second feeds frames of a whole second and checks that none of them skips a state.
 */
#include "game/battle/rules/enemy/BikeEnemy.h"
#include "tests/support/BattleScreen.h"

using namespace korvan;
using support::BattleScreen;

namespace {

// How long six attacks take that follow one another.
float attackFor(BattleScreen& screen, int framesPerSecond)
{
    for (int attack = 0; attack < 6; ++attack)
        screen.state.addSphere(Element::FIRE, 100);
    const float frame = 1.f / static_cast<float>(framesPerSecond);
    float seconds = 0;
    while (screen.scene().getCurrentAction() || screen.state.getActionQueue().getNextPlayableAction()) {
        // Refilled before each frame, so the damage never adds up and the enemy outlasts the
        // attacks.
        screen.state.getCurrentEnemy()->setHp(screen.state.getCurrentEnemy()->getMaxHp());
        screen.runFrame(frame);
        seconds += frame;
    }
    return seconds;
}

}

TEST(FrameRate, ThePartyAttacksAsOftenOnASlowPhone)
{
    BattleScreen screen;
    ASSERT_TRUE(screen.fight("10101"));
    const float usual = attackFor(screen, 60);
    EXPECT_GT(usual, 1);
    // The tolerance is two frames of 0.05 seconds.
    EXPECT_NEAR(attackFor(screen, 20), usual, 0.1f);
}

TEST(FrameRate, ALongFrameEndsAtWhatThePlayerHasYetToSee)
{
    BattleScreen screen;
    ASSERT_TRUE(screen.fight("10101"));
    screen.state.getCurrentEnemy()->setHp(0);
    screen.runFrame(1);
    EXPECT_EQ(screen.scene().getSceneState(), BikeSceneState::WinBeforeAnimation);
    screen.runFrame(1);
    EXPECT_EQ(screen.scene().getSceneState(), BikeSceneState::WinAnimation);
}
