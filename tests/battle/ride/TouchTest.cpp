/*
 * Sends touches to the two touch controllers and compares what they ask of the bike, and in which
 * order. The callbacks append words to one string: "jump ", "hop " for a jump with goDown set,
 * "drop ", and "drop! " for a forced one. take returns that string and empties it, so a check
 * covers everything asked since the last one. Most tests use touch helpers that run frames; others
 * post raw touches to decide what falls into which frame.
 */
#include "engine/frame/Scheduler.h"
#include "engine/input/Input.h"
#include "game/battle/ride/touch/BikeDefaultTouchController.h"
#include "game/battle/ride/touch/BikeSplitScreenTouchController.h"
#include "game/userdata/settings/UserSettings.h"
#include "tests/support/Device.h"
#include "tests/support/Stage.h"

using namespace korvan;

namespace {

class Touches : public testing::Test, protected support::Stage {
protected:
    template <class Controller>
    void use()
    {
        auto layer = add(engine::make<engine::Node>());
        controller = std::make_unique<Controller>(*layer);
        // The comma expression appends the word and then returns true, which reports the jump as
        // done.
        controller->setJumpCallback([this](bool goDown, float) { return asked += goDown ? "hop " : "jump ", true; });
        controller->setGoDownCallback([this](bool force) { asked += force ? "drop! " : "drop "; });
        layer->scheduleEveryFrame("touches", [this](float seconds) {
            const int steps = engine::Scheduler::getInstance().getSteps();
            // The frame's time is shared out among its steps, so the controller gets the same
            // total however many there are. With no steps the loop does not run, and nothing is
            // divided by zero.
            for (int each = 0; each < steps; ++each)
                controller->updateTouch(rate * seconds / static_cast<float>(steps), isOnGround);
        });
        step();
    }

    std::string take() { return std::exchange(asked, ""); }

    support::Device device;
    std::unique_ptr<BikeTouchController> controller;
    std::string asked;
    bool isOnGround = true;
    float rate = 1; // of the ride, which some skills slow down
};

}

TEST_F(Touches, ATouchJumpsAtOnceAndOnlyAQuickSwipeDownDrops)
{
    use<BikeDefaultTouchController>();
    press({ 500, 300 });
    EXPECT_EQ(take(), "jump ");
    wait(1);
    // Nothing is taken after this release, so a wrong request from it would show up in the first
    // swipe's result.
    release();

    struct Swipe {
        engine::Point by;
        float seconds;
        const char* asks;
    };
    // 40 points down in 0.05 s is a drop. The others fall short: 10 points are too few, 60 across
    // outweigh 50 down, one goes up, and 190 points in a whole second are too slow.
    for (const Swipe swipe : { Swipe{ { 0, -40 }, 0.05f, "jump drop " }, { { 0, -10 }, 0.02f, "jump " },
             { { 60, -50 }, 0.05f, "jump " }, { { 0, 60 }, 0.05f, "jump " }, { { 0, -190 }, 1, "jump " } }) {
        drag({ 500, 300 }, engine::Point{ 500, 300 } + swipe.by, swipe.seconds);
        EXPECT_EQ(take(), swipe.asks) << swipe.by.x << " " << swipe.by.y;
    }
    EXPECT_GT(controller->getJumpingStoppedTime(), 0) << "a slow drag holds the jump back";
}

TEST_F(Touches, ASwipeWithinOneFrameDropsWhenTheFrameIsLong)
{
    use<BikeDefaultTouchController>();
    using enum engine::Input::TouchPhase;
    const auto post = [](auto phase, float y) { engine::Input::getInstance().postTouch(phase, 0, { 500, y }); };
    // The finger moves 90 points down within one frame. At 60 frames a second that is no drop, at
    // 30 and 20 it is, whether the touch began in that frame or in the one before.
    for (const auto& [framesPerSecond, asks] :
        { std::pair{ 60, "jump " }, { 30, "jump drop " }, { 20, "jump drop " } }) {
        for (const bool wasDownBefore : { false, true }) {
            post(Began, 300);
            if (wasDownBefore)
                runFrame(1.f / static_cast<float>(framesPerSecond));
            for (const float y : { 270.f, 240.f, 210.f })
                post(Moved, y);
            post(Ended, 210);
            runFrame(1.f / static_cast<float>(framesPerSecond));
            // Two more steps give a late request the chance to show up before the comparison.
            step(2);
            EXPECT_EQ(take(), asks) << framesPerSecond << wasDownBefore;
        }
    }
}

TEST_F(Touches, AThumbJumpsAlsoWhileTheOtherRestsWhichThenDoesNotJumpAgain)
{
    use<BikeDefaultTouchController>();
    // At a rate of 0.3 the controller is told of less time for the same frames, yet it must answer
    // alike.
    for (const float each : { 1.f, 0.3f }) {
        rate = each;
        press({ 500, 300 }, 0);
        step(2);
        press({ 900, 300 }, 1);
        release(1);
        // Once the second thumb has lifted, the resting one stirs by a point; this must not ask
        // for a third jump.
        moveTo({ 501, 300 }, 0);
        step();
        EXPECT_EQ(take(), "jump jump ") << each;
        release(0);
    }
}

TEST_F(Touches, APalmThatLandsWithItsThumbOrAsThatSwipesIsNoSecondFinger)
{
    use<BikeDefaultTouchController>();
    press({ 900, 300 }, 0);
    press({ 1000, 80 }, 1);
    release(1);
    // The thumb's swipe of 40 points down gives the one drop, and the palm adds no jump either
    // before or after it.
    moveTo({ 900, 260 }, 0);
    press({ 1000, 80 }, 1);
    step();
    EXPECT_EQ(take(), "jump drop ");
}

TEST_F(Touches, OnASlowPhoneASecondThumbAndAPalmAreToldByWhenTheyLanded)
{
    use<BikeDefaultTouchController>();
    using enum engine::Input::TouchPhase;
    const auto post = [](auto phase, int finger, double seconds) {
        engine::Input::getInstance().postTouch(phase, finger, { finger ? 200.f : 900.f, 300 }, seconds);
    };
    // In both cases the touches arrive one frame apart. At 20 frames a second that is 0.05 s, as
    // long as the gap that counts as a second thumb; only the posted times show that the fingers
    // landed 0.01 s apart.
    for (const auto& [framesPerSecond, gap, asks] : { std::tuple{ 30, 0.05, "jump jump " }, { 20, 0.01, "jump " } }) {
        for (const int finger : { 0, 1 }) {
            post(Began, finger, 7 + finger * gap);
            runFrame(1.f / static_cast<float>(framesPerSecond));
        }
        EXPECT_EQ(take(), asks) << gap;
        for (const int finger : { 0, 1 })
            post(Ended, finger, 8);
        step();
    }
}

TEST_F(Touches, EachHalfOfASplitScreenHasItsOwnFinger)
{
    UserSettings::setIsSplitScreenVerticalJumpMode(false);
    use<BikeSplitScreenTouchController>();
    press({ 900, 300 }, 0);
    // The right half already has its finger, so this one asks for nothing. Once the first is
    // lifted, a new tap there jumps although this finger still rests.
    press({ 950, 300 }, 1);
    EXPECT_EQ(take(), "jump ");
    release(0);
    tap({ 900, 300 });
    EXPECT_EQ(take(), "jump ");

    tap({ 100, 300 });
    step();
    EXPECT_EQ(take(), "hop drop! ");
    // In the air a tap on the left half asks for nothing. With the sides swapped, the same spot
    // jumps, so the one "jump " below is the second tap's.
    isOnGround = false;
    tap({ 100, 300 });
    UserSettings::setIsSplicScreenLeftRightReverse(true);
    tap({ 100, 300 });
    EXPECT_EQ(take(), "jump ");
}
