/*
 * Turns the newest finger into jumps and drops. The listener filters and stores touches;
 * updateTouch reads them later, jumps as soon as a finger comes down and then tracks it for about
 * a tenth of a second to see whether a downward swipe follows. While it tracks, jumpingStoppedTime
 * gathers the time of a slow drag.
 */
#include "game/battle/ride/touch/BikeDefaultTouchController.h"

#include "engine/input/Input.h"
#include "engine/scene/Node.h"
#include "engine/scene/View.h"

#include <cmath>

namespace korvan {

namespace {

constexpr float PALM_SECONDS = 0.035f; // two reports of a slow touch screen
constexpr float GESTURE_SECONDS = 0.1f;
constexpr float SWIPE_INCHES_PER_SECOND = 1.3f;
constexpr float SWIPE_INCHES = 0.0787f; // 2 mm

float measurePointsPerInch()
{
    const auto& view = engine::View::getInstance();
    // The inner quotient is the screen height in inches: 1440 pixels at 480 dots per inch are 3
    // inches, and 720 visible points over them make 240 per inch.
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
        touchedAt = engine::Input::getInstance().getTouchTime();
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
    } else if (gesture == Gesture::Idle || touch->id != start.id) {
        jumpCallback(false, 0);
        gesture = Gesture::Tracking;
        start = *touch;
        touchTime = jumpingStoppedTime = 0;
    } else if (gesture == Gesture::Tracking) {
        track(touch->location, dt);
    }
}

// A palm comes down right after its thumb, or while the thumb swipes, however slow the ride or the phone is.
bool BikeDefaultTouchController::isPalm() const
{
    const auto& thumb = finger.getLast();
    if (!thumb)
        return false;
    const double seconds = engine::Input::getInstance().getTouchTime() - touchedAt;
    return seconds < (isDownwards(thumb->location - thumb->startLocation) ? GESTURE_SECONDS : PALM_SECONDS);
}

bool BikeDefaultTouchController::isDownwards(engine::Point way) const
{
    return -way.y > std::max(std::abs(way.x), SWIPE_INCHES * pointsPerInch);
}

void BikeDefaultTouchController::track(engine::Point place, float dt)
{
    touchTime += dt;
    // Set before the checks below, so the update that runs out the time can still find a swipe.
    if (touchTime >= GESTURE_SECONDS)
        gesture = Gesture::Finished;
    if (!isDownwards(place - start.location))
        return;
    // After 0.08 seconds the limit is 0.104 inches: 0.11 straight down is a drop, while 0.09 is a
    // slow drag that holds the jump back.
    if (place.distanceTo(start.location) > SWIPE_INCHES_PER_SECOND * pointsPerInch * touchTime) {
        gesture = Gesture::Finished;
        goDownCallback(false);
    } else {
        jumpingStoppedTime += dt;
    }
}

}
