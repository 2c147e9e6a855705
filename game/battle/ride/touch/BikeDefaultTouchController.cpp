#include "game/battle/ride/touch/BikeDefaultTouchController.h"

#include "engine/scene/Node.h"
#include "engine/scene/View.h"

#include <cmath>

namespace korvan {

namespace {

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
    const auto lift = [this](const engine::Touch&) { isTouching = false; };
    listener = layer.addListener({
        .onBegan =
            [this](const engine::Touch& touch) {
                isTouching = true;
                currentPoint = touch.location;
                return true;
            },
        .onMoved = [this](const engine::Touch& touch) { currentPoint = touch.location; },
        .onEnded = lift,
        .onCancelled = lift,
    });
}

void BikeDefaultTouchController::updateTouch(float dt, bool)
{
    if (!isTouching) {
        gesture = Gesture::Idle;
    } else if (gesture == Gesture::Tracking) {
        track(dt);
    } else if (gesture == Gesture::Idle) {
        jumpCallback(false, 0);
        gesture = Gesture::Tracking;
        startPoint = currentPoint;
        touchTime = jumpingStoppedTime = 0;
    }
}

void BikeDefaultTouchController::track(float dt)
{
    touchTime += dt;
    if (touchTime >= GESTURE_SECONDS)
        gesture = Gesture::Finished;

    const engine::Point moved = currentPoint - startPoint;
    if (-moved.y <= std::max(std::abs(moved.x), SWIPE_INCHES * pointsPerInch))
        return;
    if (currentPoint.distanceTo(startPoint) > SWIPE_INCHES_PER_SECOND * pointsPerInch * touchTime) {
        gesture = Gesture::Finished;
        goDownCallback(false);
    } else {
        jumpingStoppedTime += dt;
    }
}

}
