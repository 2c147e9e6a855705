/*
 * Checks what moves around the road during a ride: the camera, the sliding in and out of the
 * field, the effects, the heroine, the foreground and the riders' exit. The field's own height is
 * the camera, while its first child holds the parts and slides separately, so the tests read the
 * two positions apart. Most of them start an action, ride for a known time and look at the state,
 * often just before and just after it should change. The last one, built only with the address
 * sanitizer, counts the allocations of a ride that has warmed up.
 */
#include "game/battle/rules/road/BikeBehavior.h"
#include "game/battle/stages/BikeNode.h"
#include "game/battle/stages/field/Depth.h"
#include "game/battle/stages/field/SummonMiruNode.h"
#include "game/userdata/settings/UserSettings.h"
#include "tests/support/Screen.h"
#include "tests/support/StageRide.h"

#include <sanitizer/allocator_interface.h>

using namespace korvan;
using namespace engine;
using support::StageRide;

namespace {

Node& partsOf(const StageRide& ride)
{
    // The parts are one level down, so that the field can follow the bike while this node slides
    // out of view.
    return *ride.field->getChildren().at(0);
}

Node& partAt(const StageRide& ride, field::Depth depth)
{
    // Takes the first part at that depth and dereferences it unchecked, so the stage must have
    // one.
    return **std::ranges::find(partsOf(ride).getChildren(), depth, &Node::getLocalZOrder);
}

// Besides the bike's own.
int countShownEffects(const StageRide& ride)
{
    int count = 0;
    for (const Ref<Node>& part : partsOf(ride).getChildren()) {
        // The bike's part is skipped because its own movies would be counted as effects.
        if (part->getLocalZOrder() != field::BIKE)
            part->forEachInSubtree(
                [&](Node& node) { count += dynamic_cast<QAVNode*>(&node) && node.isVisibleInTree(); });
    }
    return count;
}

}

TEST(RideField, TheCameraFollowsTheRowThatTheBikeIsOn)
{
    support::Screen screen;
    StageRide ride;
    BikeNode& bike = *ride.field->getBikeNode();
    // Gives the camera a second to settle, then returns the field's height. The values are taken
    // one after another, each starting from where the last one left the camera.
    const auto cameraAfter = [&](int row, float bikeY) {
        bike.setStepRow(row);
        bike.setPositionY(bikeY);
        ride.ride(1, 600);
        return ride.field->getPositionY();
    };
    EXPECT_EQ(cameraAfter(0, 85), 50);
    const float onADeck = cameraAfter(1, 235);
    // The sum is the bike's height on the screen. With the bike at 235, the field has to rest
    // between -55.8 and -23.8.
    EXPECT_TRUE(onADeck + 235 <= 211.2f && onADeck + 235 >= 179.2f) << onADeck;
    // A jump above the deck leaves the camera alone, but a fall far below it brings the camera
    // down to the road again.
    EXPECT_EQ(cameraAfter(BikeNode::IN_THE_AIR, 600), onADeck);
    EXPECT_EQ(cameraAfter(BikeNode::IN_THE_AIR, 0), 50);
}

TEST(RideField, TheRoadComesBackToItsPlaceHoweverItsMovesCutEachOtherOff)
{
    support::Screen screen;
    StageRide ride;
    ride.field->frameOutActionPatrs(1);
    ride.ride(0.5f, 0);
    // Half of the second has passed and the parts are 320 down. The move back in begins from here
    // and must replace the rest of the move out.
    EXPECT_NEAR(partsOf(ride).getPositionY(), -320, 1);
    ride.field->frameInActionParts(0.5f);
    ride.ride(0.4f, 0);
    EXPECT_EQ(ride.field->getPositionY(), 0); // the camera still waits
    ride.ride(1, 0);
    EXPECT_EQ(partsOf(ride).getPositionY(), 0);
    EXPECT_EQ(ride.field->getPositionY(), 50);

    ride.field->frameOutActionPatrs(1);
    ride.ride(0.5f, 0);
    // The move out is cut off halfway. If it still ran, the parts would have left their place by
    // the time of the check.
    ride.field->resetFrameOutImmediately();
    ride.ride(1, 0);
    EXPECT_EQ(partsOf(ride).getPositionY(), 0);
}

TEST(RideField, EffectsEndByThemselvesAndOnlyTheBarriersPlayInTheLightweightMode)
{
    support::Screen screen;
    for (bool isLightweight : { false, true }) {
        // Set before the ride is built, so that the mode holds from its first effect.
        UserSettings::setIsBattleLightweightMode(isLightweight);
        StageRide ride;
        BikeActionLayer& field = *ride.field;
        // The trap effect is played twice and the deflection is switched on twice, yet seven
        // different effects and the deflection make 8: a repeat adds none. In the lightweight mode
        // the break and the deflection of the barrier are the 2.
        for (auto play : { &BikeActionLayer::playLandingEffect, &BikeActionLayer::playAerialJumpEffect,
                 &BikeActionLayer::playItemCircleEffect, &BikeActionLayer::playHitTrapEffect,
                 &BikeActionLayer::playHitTrapEffect, &BikeActionLayer::playFlightEffect,
                 &BikeActionLayer::playKnockBackEffect, &BikeActionLayer::showBarrierBreakEffect })
            (field.*play)();
        field.setBarrierDeflectionEffectVisible(true);
        field.setBarrierDeflectionEffectVisible(true);
        ride.ride(0.15f, 600);
        EXPECT_EQ(countShownEffects(ride), isLightweight ? 2 : 8);
        if (!isLightweight)
            screen.savePicture("ride-effects");

        ride.ride(1, 600);
        // The short effects have ended. Flight, knock-back and deflection last until they are
        // stopped.
        EXPECT_EQ(countShownEffects(ride), isLightweight ? 1 : 3);
        field.stopFlightEffect();
        field.stopKnockBackEffect();
        field.setBarrierDeflectionEffectVisible(false);
        ride.ride(0.4f, 600);
        // Flight and knock-back take longer to end than the deflection, which is why 2 are still
        // shown here and none a little later.
        EXPECT_EQ(countShownEffects(ride), isLightweight ? 0 : 2);
        ride.ride(0.15f, 600);
        EXPECT_EQ(countShownEffects(ride), 0);
    }
}

TEST(RideField, TheHeroineFliesUpSummonsAndReturnsToHerSeat)
{
    using enum SummonMiruNode::State;
    support::Screen screen;
    StageRide ride(9);
    auto& heroine = dynamic_cast<SummonMiruNode&>(partAt(ride, field::HEROINE));
    // Both calls must do nothing while she is hidden, as there is nobody to animate or to bring
    // down.
    ride.field->runMiruSummonAnimation();
    ride.field->runMiruSummonFlyingDownAction();
    EXPECT_EQ(heroine.getState(), HIDDEN);

    ride.field->runMiruSummonFlyingUpAction();
    // She starts from her seat, and the figure on the bike is hidden in the same moment, so that
    // she isn't seen twice.
    EXPECT_EQ(heroine.getPosition(), Point(185, 115));
    EXPECT_FALSE(ride.field->getBikeNode()->isStaticMiruVisible());
    ride.ride(1, 600);
    EXPECT_EQ(heroine.getState(), HOVERING);
    EXPECT_NEAR(heroine.getPositionX(), 60, 0.01f);

    ride.field->runMiruSummonAnimation();
    ride.field->showPoisonEffect();
    ride.ride(0.5f, 600);
    EXPECT_EQ(heroine.findMovie("girl")->GetLabel(), "summon");
    // The poison tints her during the summons, which goes on regardless.
    EXPECT_NE(heroine.getColor(), Color::WHITE);
    screen.savePicture("heroine");
    ride.ride(1.5f, 600);
    EXPECT_EQ(heroine.getState(), HOVERING);

    // She flies back at 200 points a second. From the 125 points that she has moved to the left
    // alone that takes 0.625 seconds, so the time is worked out from where she hovers now and
    // checked 0.03 seconds on either side.
    const float seconds = heroine.getPosition().distanceTo({ 185, 115 }) / 200;
    ride.field->runMiruSummonFlyingDownAction();
    ride.ride(seconds - 0.03f, 600);
    EXPECT_TRUE(heroine.isVisible());
    ride.ride(0.06f, 600);
    EXPECT_FALSE(heroine.isVisible());
    EXPECT_TRUE(ride.field->getBikeNode()->isStaticMiruVisible());
}

TEST(RideField, AForegroundRushesByNowAndThen)
{
    support::Screen screen;
    StageRide ride(72);
    const Node& crystal = *partAt(ride, field::FOREGROUND).getChildren().at(0);
    int frames = 0;
    // Stops on the very frame that shows the crystal, which the position below relies on. The
    // limit ends the loop if it doesn't come at all.
    for (; !crystal.isVisible() && frames < 200; ++frames)
        ride.step(600);
    EXPECT_TRUE(frames >= 60 && frames <= 181) << frames;
    // One frame has already moved it 30 points in from the right edge.
    EXPECT_NEAR(crystal.getPositionX(), 1136 - 30, 0.01f);
    ride.ride(1, 600);
    // The road moves only 600 points in this second, so the crystal has to be faster than the road
    // to be gone.
    EXPECT_FALSE(crystal.isVisible());
}

TEST(RideField, TheRidersLeaveToTheRight)
{
    support::Screen screen;
    StageRide ride;
    bool areGone = false;
    ride.field->girlsGoToNextAdventure([&] { areGone = true; });
    // The riders leave by an action of their own, so the screen's time is enough and the road
    // needn't be ridden.
    screen.wait(1.1f);
    EXPECT_TRUE(areGone);
    EXPECT_GT(ride.field->getBikeNode()->getPositionX(), 1900);
}

#if __has_feature(address_sanitizer)
TEST(RideField, AWarmRideAllocatesNothing)
{
    support::Screen screen;
    StageRide ride(4);
    // Made ahead, so that building the showcase isn't counted with the ride. The course then goes
    // round: block 51 is block 0 again.
    std::vector<BikeReadMapData> blocks(51);
    for (size_t number = 0; number < blocks.size(); ++number)
        StageRide::showcase(int(number), blocks[number]);
    ride.course = [&](size_t number, BikeReadMapData& block) { block = blocks[number % blocks.size()]; };
    const BikeBehavior behavior;
    const auto rideOn = [&](int frames) {
        for (int frame = 0; frame < frames; ++frame) {
            ride.step(1020);
            ride.field->checkSphereCollisions();
            ride.field->checkItemCollisions(behavior);
            ride.field->getTrapLayer()->checkTrapsCollision(
                ride.field->getBikePoint(), true, false, false, nullptr, nullptr);
            if (frame % 60 == 0)
                ride.field->playLandingEffect();
        }
    };
    // The warm-up goes round the blocks many times, so pools and caches have their size before the
    // counting starts.
    rideOn(3600);

    // A pool, or the list of specks, may still grow a little.
    static thread_local int allocations = 0;
    // The hooks take plain function pointers, so the lambdas can't capture, and the counter has to
    // be static. Being local to the thread, it leaves out what other threads allocate.
    __sanitizer_install_malloc_and_free_hooks(
        [](const volatile void*, size_t) { ++allocations; }, [](const volatile void*) {});
    const int nodesBefore = Node::getLiveCount();
    rideOn(600);
    // Two allocations are allowed for each node that a pool adds, and three besides: 5 new nodes
    // allow 13. The next line limits the nodes, so this allowance can't grow without end.
    EXPECT_LE(allocations, 2 * (Node::getLiveCount() - nodesBefore) + 3);
    EXPECT_LE(Node::getLiveCount(), nodesBefore + 25);
}
#endif
