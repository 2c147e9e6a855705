/*
 * Rides a BikeMotion over drawn roads and measures its jumps, drops, falls and recoveries at 60
 * and at 30 frames a second. The fixture is also the motion's Owner, answering its questions with
 * fixed values. ride puts the bike on the ground of a new road, step advances bike and road by one
 * frame, and the until helpers repeat step and return the time it took. Expected times therefore
 * allow for about a frame, and blocks are 200 points wide, so "s===" ends at 800.
 */
#include "game/battle/ride/motion/BikeMotion.h"
#include "tests/battle/ride/Track.h"

using namespace korvan;
using enum RideState;

namespace {

constexpr char LEVEL_ROAD[] = "s===================";

// The bike at 700 points a second, with frames of the test's length.
class Motion : public testing::TestWithParam<float>, protected Track, BikeMotion::Owner {
protected:
    // Rows are given from the bottom up. State and speed are set after placeAtStart so that these
    // values hold. highest is not reset, so a test that rides several roads cannot rely on it.
    void ride(const std::vector<std::string>& rows)
    {
        ASSERT_TRUE(draw(rows));
        reachStage();
        bike.placeAtStart();
        bike.position.x = road::BIKE_X;
        bike.setState(OnGround);
        bike.speed = 700;
    }

    void step(float seconds)
    {
        bike.passTime(seconds);
        // The state is read once, after passTime: a change made during the update gets its own
        // update in the next frame. While a fallen bike waits, the road stands still.
        const RideState now = bike.getState();
        if (now != FallenDownWait)
            slide(bike.speed * seconds);
        switch (now) {
        case OnGround: bike.updateBikeOnGround(); break;
        case GoingDownBlock: bike.updateBikeGoingDownBlock(seconds); break;
        case FallenDownWait: bike.updateBikeFallenDownWait(); break;
        case SearchingForRecoveryPoint: bike.updateBikeSearchingForRecoveryPoint(seconds); break;
        case WaitForRecovery: bike.updateBikeWaitForRecovery(); break;
        default: bike.updateBikeJumping(seconds);
        }
        highest = std::max(highest, bike.position.y);
    }

    // The seconds that it took; ten at the most.
    float until(const std::function<bool()>& holds)
    {
        float seconds = 0;
        // The limit keeps an event that never comes from hanging the test; the check after the
        // call then fails. frame is read anew on each turn, so a test may change it midway.
        for (; !holds() && seconds < 10; seconds += frame)
            step(frame);
        return seconds;
    }

    float untilLeaving(RideState state)
    {
        return until([&] { return bike.getState() != state; });
    }
    // Returns 0 at once if the bike is on the ground already, so the jump or drop has to come
    // first.
    float untilDown()
    {
        return until([&] { return bike.getState() == OnGround || bike.getState() == FallenDownWait; });
    }
    float place() const { return course.getCurrentPosition() + bike.position.x; }

    void onMotion(BikeMotion::Event) override {}
    bool isInvincible() const override { return false; }
    float getJumpingStoppedTime() const override { return 0; }
    bool undergroundDragEnabled() const override { return false; }

    float frame = GetParam();
    BikeBehavior behavior;
    // Declared after behavior, which must be constructed before the motion receives it; course
    // comes from the base class and exists earlier still.
    BikeMotion bike{ course, behavior, *this };
    float highest = 0;
};

}

INSTANTIATE_TEST_SUITE_P(At60And30, Motion, testing::Values(1.f / 60, 1.f / 30));

TEST_P(Motion, AJumpLeavesTheGroundInItsFirstFrameAndRises183)
{
    ride({ LEVEL_ROAD });
    ASSERT_TRUE(bike.jump());
    step(frame);
    EXPECT_GT(bike.position.y, road::GROUND);

    // The whole flight lasts 0.61 s. The frame stepped by hand above is added because untilDown
    // does not count it.
    EXPECT_NEAR(frame + untilDown(), 0.28f + 0.33f, 1.5f * frame);
    EXPECT_NEAR(highest - road::GROUND, 183, 0.5f);
    EXPECT_EQ(bike.position.y, road::GROUND);
    EXPECT_EQ(bike.getRow(), 0);
}

TEST_P(Motion, AnEarlySecondTapWaitsAndAThirdDoesNothing)
{
    ride({ LEVEL_ROAD });
    bike.jump();
    step(frame);
    ASSERT_TRUE(bike.jump());
    // The second jump starts in the first frame that ends at 0.2 s or later, so on average half a
    // frame late. At 60 frames a second this accepts 0.198 to 0.218 s.
    EXPECT_NEAR(frame + untilLeaving(Jump1), 0.2f + frame / 2, frame * 0.6f);
    ASSERT_EQ(bike.getState(), Jump2);

    const float start = bike.position.y;
    EXPECT_FALSE(bike.jump());
    untilDown();
    EXPECT_NEAR(highest - start, 120, 3.5f);
}

TEST_P(Motion, OneJumpClearsTwoBlocksAndTwoClearThree)
{
    struct Gap {
        const char* road;
        bool jumpsTwice;
        RideState end;
    };
    // One jump of 0.61 s at 700 points a second covers about 427 points: enough for a hole of two
    // blocks (400), too little for three (600). The second jump is tapped as the fall begins.
    for (const Gap gap :
        { Gap{ "s===  ==============", false, OnGround }, { "s===   =============", false, FallenDownWait },
            { "s===   =============", true, OnGround }, { "s===     ===========", true, FallenDownWait } }) {
        ride({ gap.road });
        until([&] { return place() > 800; });
        bike.jump();
        until([&] { return bike.isFalling(); });
        if (gap.jumpsTwice)
            bike.jump();
        untilDown();
        EXPECT_EQ(bike.getState(), gap.end) << gap.road << gap.jumpsTwice;
    }
}

TEST_P(Motion, ATapJustAfterAnEdgeIsStillAFirstJump)
{
    // For a short time after the edge a tap still counts as the first jump: 0.05 s is early
    // enough, while 0.11 s already uses up the second.
    for (const auto [late, jump] : { std::pair{ 0.05f, Jump1 }, { 0.11f, Jump2 } }) {
        ride({ "s===  ==============" });
        untilLeaving(OnGround);
        EXPECT_NEAR(place(), 800 + BikeMotion::HALF_WIDTH, 700 * frame);
        until([&] { return bike.getStateTime() >= late; });
        ASSERT_TRUE(bike.jump());
        EXPECT_EQ(bike.getState(), jump);
    }
}

TEST_P(Motion, ADropGoesThroughOneRowAndOnlyOntoAStep)
{
    ride({ "s=========      ====", "  =============", "    ====" });
    // On the bottom row there is nothing to drop to, so the bike stays on the ground.
    bike.goDown(false);
    EXPECT_EQ(bike.getState(), OnGround);
    for (int row : { 1, 2 }) {
        // The jump comes 150 points before the next step: at 250 for row 1, which starts at 400,
        // and at 650 for row 2, which starts at 800.
        until([&] { return place() > 400 * row - 150; });
        bike.jump();
        untilDown();
        ASSERT_EQ(bike.getRow(), row);
    }

    bike.goDown(false);
    EXPECT_NEAR(untilDown(), 0.244f, 1.5f * frame);
    EXPECT_EQ(bike.position.y, road::topOf(1));

    // The bottom row has a hole from 2000 to 3200, under the middle row on which the bike rides.
    until([&] { return place() > 2000; });
    bike.goDown(false);
    EXPECT_EQ(bike.getState(), OnGround) << "there is a hole below";
}

TEST_P(Motion, AFallEndsOnTheNextSafeBlockBeyond600)
{
    ride({ "s==   s=   ===s=====" });
    untilLeaving(OnGround);
    untilLeaving(FreeFall);
    ASSERT_EQ(bike.getState(), FallenDownWait);
    EXPECT_GE(bike.position.y, -BikeMotion::HEIGHT);
    EXPECT_FALSE(bike.jump());

    EXPECT_NEAR(untilLeaving(FallenDownWait), 0.9f, 1.1f * frame);
    EXPECT_NEAR(untilLeaving(SearchingForRecoveryPoint), 1.5f, 1.1f * frame);
    // The "s" in column 6 is too near the fall, and the plain blocks in columns 11 to 13 are
    // passed over, so the bike returns in the middle of column 14, at 2900.
    EXPECT_NEAR(place(), 14.5f * road::BLOCK_WIDTH, 50);
    EXPECT_EQ(bike.position, engine::Point(road::BIKE_X, road::GROUND));
    EXPECT_NEAR(untilLeaving(WaitForRecovery), 1, 1.1f * frame);
    EXPECT_EQ(bike.getState(), OnGround);
}

TEST_P(Motion, AFloatingBikeRidesOverHolesAndRisesOutOfOne)
{
    ride({ "s==               ==" });
    // Floating starts only once the bike is below the road, so it has to rise out of the hole. At
    // 3000 it is still above that hole.
    until([&] { return bike.position.y < 0; });
    bike.floatMode = BikeMotion::FloatMode::Floating;
    untilDown();
    until([&] { return place() > 3000; });
    EXPECT_EQ(bike.getState(), OnGround);
    EXPECT_EQ(bike.position.y, road::GROUND);
}

TEST_P(Motion, AFrameOfHalfASecondPassesThroughNoStepAndLosesNoRecovery)
{
    ride({ "s========      s====", " =======" });
    bike.jump();
    until([&] { return bike.isFalling(); });
    step(frame);
    // Half a second of falling would carry the bike past the upper row; it must land there, not on
    // the row below.
    step(0.5f);
    EXPECT_EQ(bike.getRow(), 1);

    frame = 0.5f;
    until([&] { return bike.getState() == FallenDownWait; });
    until([&] { return bike.getState() == OnGround; });
    step(frame);
    EXPECT_EQ(bike.getState(), OnGround);
    EXPECT_EQ(bike.position.y, road::GROUND);
}
