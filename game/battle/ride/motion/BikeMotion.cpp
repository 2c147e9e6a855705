/*
 * Moves the bike through a state machine of riding, jumping, falling and recovering, and decides
 * where it lands. Time comes in through passTime, and the update that fits the current state has
 * to be called; the updates read stateTime, move the bike and switch the state themselves. The
 * rise of a jump follows a formula, while a fall adds up verticalSpeed and tests the steps crossed
 * on the way. The owner is told of jumps, landings and falls after the state has been switched.
 */
#include "game/battle/ride/motion/BikeMotion.h"

#include "game/battle/ride/BikeMapSequence.h"

#include <algorithm>
#include <cmath>

namespace korvan {

namespace {

using enum RideState;

constexpr float ENTERING_SPEED = 250;
constexpr float ENTERING_END_X = 250;

// How far a jump has risen: a parabola with its top at `duration`.
float riseAfter(float seconds, float duration, float height)
{
    const float share = seconds / duration;
    // Halfway to the top the share is 0.5 and the rise 0.75 of the height; at twice the duration
    // it is back to 0.
    return height * (2 * share - share * share);
}

int rowUnder(float y)
{
    // The cast cuts towards zero, so a bike just below the ground also gets 0, not -1.
    return static_cast<int>((y - road::GROUND) / road::ROW_HEIGHT);
}

bool isWithinAbove(int row, float y, float height)
{
    return y >= road::topOf(row) && y <= road::topOf(row) + height;
}

}

BikeMotion::BikeMotion(BikeMapSequence& course, const BikeBehavior& behavior, Owner& owner)
    : course(course)
    , behavior(behavior)
    , owner(&owner)
{
}

BikeMotion BikeMotion::ghost(Owner& watcher) const
{
    BikeMotion copy = *this;
    copy.owner = &watcher;
    return copy;
}

void BikeMotion::setState(RideState next)
{
    // Setting the state that it already has keeps the clock running.
    if (std::exchange(state, next) != next)
        stateTime = 0;
}

bool BikeMotion::isFalling() const
{
    return state == GoingDownBlock || state == FreeFall
        || (state == Jump1 && stateTime >= behavior.getJump1GoingUpDuration())
        || (state == Jump2 && stateTime >= behavior.getJump2GoingUpDuration());
}

bool BikeMotion::isOverStep(int stepRow, float x) const
{
    // One end of the bike on a step is enough to hold it. The range is tested first, so IN_THE_AIR
    // can be passed in.
    return stepRow >= 0 && stepRow < road::ROWS
        && (road::isSolid(course.getStepData(x + HALF_WIDTH)[stepRow])
            || road::isSolid(course.getStepData(x - HALF_WIDTH)[stepRow]));
}

bool BikeMotion::isBackWheelOnAStep() const
{
    return state == OnGround && row != IN_THE_AIR && road::isSolid(course.getStepData(position.x - HALF_WIDTH)[row]);
}

int BikeMotion::findLowestStep() const
{
    const BikeMapSteps steps = course.getStepData(road::BIKE_X);
    const auto lowest = std::ranges::find_if(steps, road::isSolid);
    return lowest == steps.end() ? IN_THE_AIR : static_cast<int>(lowest - steps.begin());
}

void BikeMotion::placeAtStart()
{
    const int lowest = findLowestStep();
    row = std::max(lowest, 0);
    position = { lowest == IN_THE_AIR ? road::BIKE_X : 0, road::topOf(row) };
}

bool BikeMotion::isInGraceAfterEdge() const
{
    return state == FreeFall && fellFromEdge && stateTime < behavior.getBikeFreeFallFallFirstJumpEnableTime();
}

bool BikeMotion::bikeIsInsideSwipeArea(float height) const
{
    const int under = rowUnder(position.y);
    return under > 0 && isOverStep(under, position.x) && isWithinAbove(under, position.y, height);
}

bool BikeMotion::jump()
{
    if (state == OnGround || isInGraceAfterEdge()) {
        executeFirstJump();
    } else if (state == Jump1 && stateTime < behavior.getBikeJump2DisableTime()) {
        // Too early for a second jump, so the wish is kept and updateBikeJumping carries it out
        // once the time is up.
        secondJumpRequested = true;
    } else if (state == Jump1 || state == FreeFall) {
        const bool isRising =
            state == Jump1 && stateTime - owner->getJumpingStoppedTime() < behavior.getJump1GoingUpDuration();
        executeSecondJump(isRising || !bikeIsInsideSwipeArea(behavior.getSwipeAreaHeightJump2()));
    } else {
        return false;
    }
    return true;
}

void BikeMotion::executeFirstJump()
{
    setState(Jump1);
    jumpStartY = position.y;
    row = IN_THE_AIR;
    verticalSpeed = 0;
    // Otherwise a request left from an earlier jump would set off a second one in this jump.
    secondJumpRequested = false;
    owner->onMotion(Event::Jumped);
}

void BikeMotion::executeSecondJump(bool isAerial)
{
    setState(Jump2);
    jumpStartY = position.y;
    verticalSpeed = 0;
    secondJumpRequested = false;
    owner->onMotion(isAerial ? Event::JumpedInTheAir : Event::JumpedOffAStep);
}

void BikeMotion::startFreeFall()
{
    setState(FreeFall);
    row = IN_THE_AIR;
    fellFromEdge = false;
}

void BikeMotion::goDown(bool isForced)
{
    const bool mayDrop = state == OnGround || state == Jump1 || state == Jump2 || state == GoingDownBlock;
    if (!mayDrop || (!isForced && !canGoDownAfterJumping(0)))
        return;

    // checkStepCollision looks only at rows below this one, which lets the bike pass through its
    // own step: from row 2 the first step tested is row 1.
    goDownStartRow = std::min(rowUnder(position.y), road::ROWS);
    setState(GoingDownBlock);
    verticalSpeed = behavior.getSwipeDownInitialVerticalSpeed();
    secondJumpRequested = false;
}

bool BikeMotion::canGoDownAfterJumping(float delay) const
{
    float y = position.y;
    float area = behavior.getSwipeAreaHeightJump2();
    if (state == OnGround || isInGraceAfterEdge()) {
        y += riseAfter(delay, behavior.getJump1GoingUpDuration(), behavior.getJump1Height());
        if (state == OnGround)
            area = behavior.getSwipeAreaHeightJump1();
    } else if (state == FreeFall || state == Jump1) {
        // The second jump can't start before the wait is over: with a disable time of 0.2, 0.15
        // gone and a delay of 0.1, the wait is 0.05 and the bike rises for 0.05.
        const float wait = state == Jump1 ? std::max(behavior.getBikeJump2DisableTime() - stateTime, 0.f) : 0;
        const float rising = std::max(delay - wait, 0.f);
        y += riseAfter(rising, behavior.getJump2GoingUpDuration(), behavior.getJump2Height());
        if (state == Jump1 && rising == 0)
            area = behavior.getSwipeAreaHeightJump1();
    }

    const int through = rowUnder(y);
    if (through <= 0 || !isOverStep(through, position.x + speed * delay) || !isWithinAbove(through, y, area))
        return false;

    const float start = behavior.getSwipeDownInitialVerticalSpeed();
    const float gravity = behavior.getGravityForce();
    for (int lower = through - 1; lower >= 0; --lower) {
        // The time to fall a height h, solved from h = start * t + gravity * t * t / 2. With start
        // 100, gravity 400 and h 100 it is (300 - 100) / 400 = 0.5, and the course is looked up
        // where the bike will be by then.
        const float fall = (std::sqrt(start * start + 2 * gravity * (y - road::topOf(lower))) - start) / gravity;
        if (road::isSolid(course.getStepData(position.x + speed * (delay + fall))[lower]))
            return true;
    }
    return false;
}

bool BikeMotion::updateEntering(float dt)
{
    position.x = std::min(position.x + ENTERING_SPEED * dt, ENTERING_END_X);
    // The clamp yields ENTERING_END_X itself, so the exact comparison holds.
    return position.x == ENTERING_END_X;
}

void BikeMotion::updateBikeOnGround()
{
    if (isOverStep(row, position.x))
        return;
    if (row == 0 && isProtected())
        return owner->onMotion(Event::Hovered);

    startFreeFall();
    verticalSpeed = 0;
    // Has to follow startFreeFall, which clears it. It opens the short time in which a jump still
    // counts as the first.
    fellFromEdge = true;
    owner->onMotion(Event::RolledOff);
}

void BikeMotion::accelerateDownwards(float gravity, float dt)
{
    verticalSpeed = std::min(verticalSpeed + gravity * dt, behavior.getMaxGoingDownSpeed());
}

bool BikeMotion::updateBikeJumping(float dt)
{
    const bool wasUnderground = position.y < road::GROUND;
    // Time spent in a slow drag doesn't count, so the bike hangs at its height meanwhile.
    const float firstJumpTime = std::max(stateTime - owner->getJumpingStoppedTime(), 0.f);
    if (state == Jump2 && stateTime < behavior.getJump2GoingUpDuration()) {
        position.y = jumpStartY + riseAfter(stateTime, behavior.getJump2GoingUpDuration(), behavior.getJump2Height());
    } else if (state == Jump1 && firstJumpTime < behavior.getJump1GoingUpDuration()) {
        position.y =
            jumpStartY + riseAfter(firstJumpTime, behavior.getJump1GoingUpDuration(), behavior.getJump1Height());
    } else {
        // Steps are tested only from here on, so a rising bike passes through them. FreeFall comes
        // this way too.
        const float nextY = position.y - verticalSpeed * dt;
        accelerateDownwards(state == Jump2 ? behavior.getGravityForceJump2() : behavior.getGravityForce(), dt);
        // Landing needs a top at or below the bike, so from under the ground it has to float up
        // first; then row 0 counts as solid and catches it.
        if (wasUnderground && isProtected())
            updateFloatingUpFromUnderground(dt);
        else if (checkStepCollision(road::ROWS, nextY))
            return true;
        else if (checkFallenDown(nextY))
            return false;
        else
            position.y = nextY;
    }

    // The front is against a solid bottom row, the wall of the hole. Moving back at the speed of
    // the course keeps the bike at that wall.
    if (wasUnderground && owner->undergroundDragEnabled() && !owner->isInvincible()
        && road::isSolid(course.getStepData(position.x + HALF_WIDTH)[0]))
        position.x -= speed * dt;
    if (state == Jump1 && secondJumpRequested && stateTime >= behavior.getBikeJump2DisableTime())
        executeSecondJump(true);
    return true;
}

bool BikeMotion::updateBikeGoingDownBlock(float dt)
{
    const float nextY = position.y - verticalSpeed * dt;
    accelerateDownwards(behavior.getGravityForce(), dt);
    if (checkStepCollision(goDownStartRow, nextY))
        return true;
    if (checkFallenDown(nextY)) {
        row = IN_THE_AIR;
        return false;
    }
    position.y = nextY;
    return true;
}

// From the top down, so that a long frame doesn't carry the bike through the first step that it crosses.
bool BikeMotion::checkStepCollision(int rows, float nextY)
{
    for (int stepRow = rows - 1; stepRow >= 0; --stepRow) {
        const float top = road::topOf(stepRow);
        // A top is crossed when it lies between both heights, ends included: from 105 to 98 the
        // bike lands on a top at 100. While protected, row 0 catches it even over a hole.
        if (nextY > top || top > position.y || !(isOverStep(stepRow, position.x) || (stepRow == 0 && isProtected())))
            continue;

        // Read before setState overwrites the state.
        const Event landing = state == FreeFall ? Event::LandedFromAFall : Event::Landed;
        position.y = top;
        row = stepRow;
        setState(OnGround);
        owner->onMotion(landing);
        return true;
    }
    return false;
}

bool BikeMotion::checkFallenDown(float nextY)
{
    if (nextY >= -HEIGHT)
        return false;
    setState(FallenDownWait);
    owner->onMotion(Event::FellOut);
    return true;
}

void BikeMotion::updateBikeToDefaultPosition(float dt)
{
    const float reach = behavior.getMoveToDefaultSpeed() * dt;
    // Moves by at most reach and never past BIKE_X: 20 away with a reach of 5 leaves 15, and 3
    // away leaves 0.
    position.x = std::clamp(road::BIKE_X, position.x - reach, position.x + reach);
}

void BikeMotion::updateFloatingUpFromUnderground(float dt)
{
    if (position.y < road::GROUND)
        position.y += behavior.getBikeFloatingUpSpeed() * dt;
}

void BikeMotion::updateBikeFallenDownWait()
{
    if (stateTime < behavior.getFallenDownWaitTime())
        return;
    setState(SearchingForRecoveryPoint);
    recoveryDistance = course.searchRecoveryPosition(road::BIKE_X, behavior.getRecoveryMinimumDistance());
    // A distance of 600 in 1.5 seconds gives 400, so the way there takes the same time however far
    // it is.
    speed = recoveryDistance / behavior.getRecoveryMoveTime();
}

void BikeMotion::updateBikeSearchingForRecoveryPoint(float dt)
{
    recoveryDistance -= speed * dt;
    const int lowest = findLowestStep();
    // Over a hole the search goes on until a step comes under BIKE_X, so the bike never reappears
    // in the air.
    if (recoveryDistance > 0 || lowest == IN_THE_AIR)
        return;

    setState(WaitForRecovery);
    row = lowest;
    position = { road::BIKE_X, road::topOf(row) };
    speed = 0;
    owner->onMotion(Event::Reappeared);
}

void BikeMotion::updateBikeWaitForRecovery()
{
    if (stateTime < behavior.getRecoveryWaitTime())
        return;
    setState(OnGround);
    owner->onMotion(Event::Recovered);
}

}
