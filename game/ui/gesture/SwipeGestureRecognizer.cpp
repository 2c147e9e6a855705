/*
 * Decides when a touch ends whether it was a swipe. The start of the touch arms a timer whose
 * callback does nothing; the end checks that it is still pending and the finger in bounds, then
 * passes the direction to the target.
 */
#include "game/ui/gesture/SwipeGestureRecognizer.h"

#include "game/base/callIfSet.h"

namespace korvan {

using namespace engine;

namespace {
constexpr float SHORTEST_SWIPE = 60;
constexpr float LONGEST_SWIPE_SECONDS = 0.3f;
constexpr std::string_view TIME_TO_SWIPE = "timeToSwipe"; // a timer that is pending while the touch is quick enough
}

std::optional<SwipeGesture::Direction> SwipeGestureRecognizer::checkSwipeDirection(Point start, Point end) const
{
    Point way = end - start;
    const std::pair<SwipeGesture::Direction, float> distances[] = {
        { SwipeGesture::RIGHT, way.x },
        { SwipeGesture::LEFT, -way.x },
        { SwipeGesture::UP, way.y },
        { SwipeGesture::DOWN, -way.y },
    };
    // The first distance of 60 or more settles it: a way of (70, 200) is RIGHT, and gives nothing
    // if RIGHT isn't allowed.
    for (auto [direction, distance] : distances) {
        if (distance >= SHORTEST_SWIPE)
            return directions & direction ? std::optional(direction) : std::nullopt;
    }
    return std::nullopt;
}

bool SwipeGestureRecognizer::onTouchBegan(const Touch& touch)
{
    isRecognizing = !isRecognizing && isPositionBetweenBounds(touch.location);
    if (!isRecognizing)
        return false;
    // The timer of an earlier quick touch may still be pending.
    unschedule(TIME_TO_SWIPE);
    scheduleOnce(TIME_TO_SWIPE, LONGEST_SWIPE_SECONDS, [] {});
    return true;
}

void SwipeGestureRecognizer::onTouchEnded(const Touch& touch)
{
    isRecognizing = false;
    if (!isScheduled(TIME_TO_SWIPE) || !isPositionBetweenBounds(touch.location))
        return;
    if (auto direction = checkSwipeDirection(touch.startLocation, touch.location))
        callIfSet(target, SwipeGesture{ *direction, touch.startLocation });
}

}
