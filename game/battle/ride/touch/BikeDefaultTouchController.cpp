#include "game/battle/ride/touch/BikeDefaultTouchController.h"

#include "engine/scene/Node.h"
#include "engine/scene/View.h"

#include <cmath>

namespace korvan {

namespace {

constexpr float PALM_SECONDS = 0.03f;
constexpr float GESTURE_SECONDS = 0.1f;
constexpr float SWIPE_INCHES_PER_SECOND = 1.3f;
constexpr float SWIPE_INCHES = 0.0787f; // 2 mm

float measurePointsPerInch()
{
    const auto& view = engine::View::getInstance();
    return view.getVisibleSize().height / (view.getFrameSize().height / view.getDotsPerInch());
}

}

BikeDefaultTouchController::BikeDefaultTouchController(engine::Node& layer)
    : pointsPerInch(measurePointsPerInch())
{
    // The newest finger counts, also while another one is still down.
    const auto take = [this](const engine::Touch& touch) {
        if (isPalm())
            return false;
        finger.add(touch);
        return true;
    };
    const auto lift = [this](const engine::Touch& touch) {
        if (finger.isOf(touch))
            finger.add(std::nullopt);
    };
    listener = layer.addListener({
        .onBegan = take,
        .onMoved =
            [this](const engine::Touch& touch) {
                if (finger.isOf(touch))
                    finger.add(touch);
            },
        .onEnded = lift,
        .onCancelled = lift,
    });
}

void BikeDefaultTouchController::updateTouch(float dt, bool)
{
    const auto touch = finger.follow();
    if (!touch) {
        gesture = Gesture::Idle;
        touchTime = 0;
    } else if (gesture == Gesture::Idle || touch->id != start.id) {
        jumpCallback(false, 0);
        gesture = Gesture::Tracking;
        start = *touch;
        touchTime = jumpingStoppedTime = 0;
    } else {
        touchTime += dt;
        if (gesture == Gesture::Tracking)
            track(touch->location, dt);
    }
}

// A palm comes down right after its thumb, or while the thumb swipes.
bool BikeDefaultTouchController::isPalm() const
{
    const auto& thumb = finger.getLast();
    return thumb && touchTime < (isBelowStart(thumb->location) ? GESTURE_SECONDS : PALM_SECONDS);
}

bool BikeDefaultTouchController::isBelowStart(engine::Point place) const
{
    const engine::Point moved = place - start.location;
    return -moved.y > std::max(std::abs(moved.x), SWIPE_INCHES * pointsPerInch);
}

void BikeDefaultTouchController::track(engine::Point place, float dt)
{
    if (touchTime >= GESTURE_SECONDS)
        gesture = Gesture::Finished;
    if (!isBelowStart(place))
        return;
    if (place.distanceTo(start.location) > SWIPE_INCHES_PER_SECOND * pointsPerInch * touchTime) {
        gesture = Gesture::Finished;
        goDownCallback(false);
    } else {
        jumpingStoppedTime += dt;
    }
}

}
