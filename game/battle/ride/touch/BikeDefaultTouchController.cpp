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
    const auto follow = [this](const engine::Touch& touch) { finger.add(touch.location); };
    const auto lift = [this](const engine::Touch&) { finger.add(std::nullopt); };
    listener = layer.addListener({
        .onBegan = [follow](const engine::Touch& touch) { return follow(touch), true; },
        // The first of two fingers to lift ends the touch for both.
        .onMoved =
            [this, follow](const engine::Touch& touch) {
                if (finger.isDown())
                    follow(touch);
            },
        .onEnded = lift,
        .onCancelled = lift,
    });
}

void BikeDefaultTouchController::updateTouch(float dt, bool)
{
    const auto place = finger.follow();
    if (!place) {
        gesture = Gesture::Idle;
    } else if (gesture == Gesture::Tracking) {
        track(*place, dt);
    } else if (gesture == Gesture::Idle) {
        jumpCallback(false, 0);
        gesture = Gesture::Tracking;
        startPoint = *place;
        touchTime = jumpingStoppedTime = 0;
    }
}

void BikeDefaultTouchController::track(engine::Point place, float dt)
{
    touchTime += dt;
    if (touchTime >= GESTURE_SECONDS)
        gesture = Gesture::Finished;

    const engine::Point moved = place - startPoint;
    if (-moved.y <= std::max(std::abs(moved.x), SWIPE_INCHES * pointsPerInch))
        return;
    if (place.distanceTo(startPoint) > SWIPE_INCHES_PER_SECOND * pointsPerInch * touchTime) {
        gesture = Gesture::Finished;
        goDownCallback(false);
    } else {
        jumpingStoppedTime += dt;
    }
}

}
