/*
 * Turns pages in two steps: the current page is hidden at once and its neighbour shown 0.3 seconds
 * later, while `moving` refuses further turns.
 */
#include "game/ui/gesture/HorizontalGestureLayer.h"

#include "engine/actions/Actions.h"

namespace korvan {

using namespace engine;

namespace {
constexpr float SECONDS_BETWEEN_PAGES = 0.3f;
}

HorizontalGestureLayer::HorizontalGestureLayer()
{
    setDirection(SwipeGesture::RIGHT | SwipeGesture::LEFT);
    setTarget([this](const SwipeGesture& swipe) { didRecognizeGesture(swipe); });
}

bool HorizontalGestureLayer::moveTo(bool previous)
{
    if (!canMoveTo(previous))
        return true;
    if (moving || (previous && currentPage < 1))
        return false;

    moving = true;
    hide(currentPage, !previous);
    // The neighbour is worked out from currentPage when the delay ends, so hide must leave
    // currentPage as it is.
    runAction(actions::sequence({
        actions::call([this] { flickButtonStopAction(); }),
        actions::after(SECONDS_BETWEEN_PAGES, [this, previous] { show(currentPage + (previous ? -1 : 1), !previous); }),
    }));
    return true;
}

void HorizontalGestureLayer::didRecognizeGesture(const SwipeGesture& swipe)
{
    if (!moving)
        moveTo(swipe.direction == SwipeGesture::RIGHT);
}

}
