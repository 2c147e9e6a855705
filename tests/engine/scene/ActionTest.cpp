/*
 * Steps actions by hand or through a stage and checks the node they change. Time left over when
 * one action ends passes on to the next, actions running side by side add up, and callbacks may
 * stop, remove or restart what is running. By hand the order is start() and then step(); on a
 * stage, runAction() leaves the stepping to the frames.
 */
#include "engine/actions/Actions.h"
#include "tests/support/Stage.h"

using namespace engine;
using namespace engine::actions;

TEST(Action, SteppedByHandItCountsItsFirstStepAndEndsExactly)
{
    auto node = Node::create();
    auto action = sequence({ moveBy(1, { 100, 0 }), parallel({ fadeOut(0.5f), scaleTo(0.25f, 2, 3) }) });
    action->start(node);
    action->step(0.25f);
    EXPECT_EQ(node->getPosition(), Point(25, 0));
    // Reaches 1.25 seconds: the move ends at 1 and the remaining 0.25 goes to the parallel pair.
    // The fade is then half done, 255 / 2 cut to 127, and the scaling has just finished.
    action->step(1);
    EXPECT_EQ(node->getPosition(), Point(100, 0));
    EXPECT_EQ(node->getOpacity(), 127);
    EXPECT_EQ(node->getScaleY(), 3);
    EXPECT_FALSE(action->isDone());
    action->step(0.25f);
    EXPECT_TRUE(action->isDone());
    EXPECT_EQ(node->getOpacity(), 0);
}

TEST(Action, EasingsBendTheWayButKeepTheEnd)
{
    struct Case {
        Ref<Action> action;
        float halfway;
    };
    auto move = [] { return moveTo(1, { 100, 0 }); };
    // Halfway the power easings give 0.5² = 0.25 and √0.5 = 0.7071, and the exponential ones 2⁻⁵ =
    // 0.03125 and its complement. In the last case the easing bends the time of the whole
    // sequence: 0.25 is half of the first move, hence 5.
    const Case cases[] = {
        { easeIn(move(), 2), 25 },
        { easeOut(move(), 2), 70.71f },
        { easeInOut(move(), 3), 50 },
        { easeExponentialIn(move()), 3.125f },
        { easeExponentialOut(move()), 96.875f },
        { easeBounceOut(move()), 76.5625f },
        { easeIn(sequence({ moveTo(0.5f, { 10, 0 }), moveTo(0.5f, { 100, 0 }) }), 2), 5 },
    };
    for (auto& [original, halfway] : cases) {
        auto node = Node::create();
        // Runs a clone, so copying an easing must copy the action inside it as well.
        auto action = original->clone();
        action->start(node);
        action->step(0.5f);
        EXPECT_NEAR(node->getPositionX(), halfway, 0.01f);
        action->step(0.5f);
        EXPECT_EQ(node->getPositionX(), 100);
    }
}

TEST(Action, LoopsCarryTheirOvershootAndTimelessOnesDontHang)
{
    auto node = Node::create();
    int rounds = 0;
    int timelessRounds = 0;
    auto loop = parallel({ forever(after(0.3f, [&] { ++rounds; })), forever(call([&] { ++timelessRounds; })) });
    loop->start(node);
    for (int step = 0; step < 120; ++step)
        loop->step(0.25f);
    // 120 steps of 0.25 are 30 seconds, or 100 rounds of 0.3. If the overshoot were dropped, a
    // round would take two steps and there would be 60.
    EXPECT_EQ(rounds, 100);
    // An action without duration uses up no time, so its loop has to stop after one round per step
    // or it would never return.
    EXPECT_EQ(timelessRounds, 120);
}

TEST(Action, IsDoneWhenItsTargetHasDied)
{
    auto action = fadeOut(1);
    // The node's one reference ends with this statement, so the action must not keep its target
    // alive and has to notice that it is gone.
    action->start(Node::create().get());
    action->step(0.1f);
    EXPECT_TRUE(action->isDone());
}

TEST(Action, TwoMovesAddUpAndABlinkEndsVisible)
{
    support::Stage stage;
    auto node = stage.add(Node::create());
    node->runAction(moveBy(0.2f, { 60, 0 }));
    node->runAction(moveBy(0.1f, { 0, 30 }));
    node->runAction(blink(0.2f, 3));
    stage.wait(0.2f);
    EXPECT_NEAR(node->getPosition().distanceTo({ 60, 30 }), 0, 0.001f);
    EXPECT_TRUE(node->isVisible());
    EXPECT_EQ(node->getNumberOfRunningActions(), 0);
}

TEST(Action, StoppingSkipsTheRemainingCallsButRemovingOneselfDoesNot)
{
    support::Stage stage;
    // Taken after the stage exists, so its own nodes are in the count and only the two added below
    // can make a difference.
    int before = Node::getLiveCount();
    std::string calls;
    // A plain pointer leaves the stage as the node's owner, so the callback removes the last owner
    // while the node's own action is running.
    Node* stopped = stage.add(Node::create()).get();
    stopped->runAction(sequence({ call([&] { stopped->removeFromParent(); }), call([&] { calls += "stopped"; }) }));
    stage.add(Node::create())->runAction(sequence({ removeSelf(), call([&] { calls += "removed"; }) }));
    stage.step();
    EXPECT_EQ(calls, "removed");
    EXPECT_EQ(Node::getLiveCount(), before);
}

TEST(Action, WaitsWhileItsNodeIsOffTheStageAndSurvivesAMove)
{
    support::Stage stage;
    auto node = Node::create();
    node->runAction(moveBy(1, { 60, 0 }), 7);
    stage.step(10);
    stage.add(node);
    stage.step(10);
    stage.add(Node::create())->addChild(node);
    stage.step(10);
    // At one unit per frame, the first ten steps count for nothing because the node has no stage;
    // the ten before and the ten after the change of parent make 20.
    EXPECT_NEAR(node->getPositionX(), 20, 0.001f);
    node->stopActionByTag(7);
    stage.step(10);
    EXPECT_NEAR(node->getPositionX(), 20, 0.001f);
}

TEST(Action, AMoveByAddsToAMoveToAndOverlappingBlinksEndVisible)
{
    support::Stage stage;
    auto node = stage.add(Node::create());
    node->runAction(moveTo(1, { 100, 0 }));
    node->runAction(moveBy(1, { 0, 60 }));
    node->runAction(blink(0.42f, 3));
    // Stops while the first blink hides the node, so the second begins with an invisible node and
    // must not restore that state at its end.
    stage.step(2);
    ASSERT_FALSE(node->isVisible());
    node->runAction(blink(0.42f, 3));
    stage.wait(1);
    // The move to x = 100 has to add its progress rather than set the position, or it would wipe
    // out the other action's 60 in y.
    EXPECT_NEAR(node->getPositionX(), 100, 0.01);
    EXPECT_NEAR(node->getPositionY(), 60, 0.01);
    EXPECT_TRUE(node->isVisible());
}

TEST(Action, ACallMayStepOrRestartItsOwnSequence)
{
    auto node = Node::create();
    std::string heard;
    Ref<Action> action;
    // The inner step runs the second call, and the outer one must then see that the sequence has
    // moved on; otherwise "a" or "b" would be heard twice.
    action = sequence({ call([&] { heard += 'a', action->step(0); }), call([&] { heard += 'b'; }) });
    action->start(node);
    action->step(0);
    EXPECT_EQ(std::exchange(heard, ""), "ab");

    auto restartOnce = [&] {
        // Only the first call restarts. The rest of that run is dropped, so "b" follows the second
        // "a" and not the first.
        if (heard += 'a'; heard == "a")
            action->stop(), action->start(node);
    };
    action = sequence({ call(restartOnce), call([&] { heard += 'b'; }) });
    action->start(node);
    action->step(0);
    action->step(0);
    EXPECT_EQ(heard, "aab");
}
