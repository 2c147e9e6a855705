/*
 * Scrolls content up and down by moving the scroll layer's y between its lowest value and 0. A
 * drag may pull the layer past either end, and the glide after release ends inside the range. The
 * move callback hears true from drags and false once a glide ends or is stopped, so a drag's true
 * is answered through the glide that follows it.
 */
#include "game/ui/scroll/FastScrollView.h"

#include "engine/actions/Actions.h"
#include "game/base/callIfSet.h"

namespace korvan {

using namespace engine;

namespace {
constexpr float SHORTEST_REPORTED_DRAG = 10;
}

void FastScrollView::setScrollSize(Size size)
{
    ScrollViewBase::setScrollSize(size);
    callIfSet(heightCallback, size.height);
}

void FastScrollView::scrollToTop()
{
    scrollToPoint({ 0, getLowestPosition().y }, false);
    // Must come after scrollToPoint, which calls stopScrollAction and so stores the position from
    // before the jump.
    currentScrollPosition = getScrollLayer()->getPosition();
}

void FastScrollView::stopScrollAction()
{
    currentScrollPosition = getScrollLayer()->getPosition();
    if (stopGlide())
        callIfSet(moveCallback, false);
}

Ref<Action> FastScrollView::getScrollAction(float distance)
{
    Point target = getScrollLayer()->getPosition() + Point(0, distance);
    // Content that fits the window has a lowest y of 0 or more, which std::clamp could not take as
    // a lower bound when above 0.
    if (float lowest = getLowestPosition().y; lowest < 0 && (target.y < lowest || target.y > 0))
        target = { 0, std::clamp(target.y, lowest, 0.f) };
    return actions::sequence(
        { glideTo(target), actions::call(whileAlive(this, [this] { callIfSet(moveCallback, false); })) });
}

bool FastScrollView::acceptsTouch(const Touch& touch)
{
    // A rectangle that is empty, or whose left or bottom edge is at 0, counts as no bar.
    bool hasBar = !scrollBarRect.size.isEmpty() && scrollBarRect.minX() != 0 && scrollBarRect.minY() != 0;
    return !isIgnoreTouch && !(hasBar && scrollBarRect.contains(touch.getLocationInView()));
}

void FastScrollView::onDragged(const Touch& touch)
{
    if (!canScroll())
        return;
    if (std::abs(touch.location.y - touch.startLocation.y) > SHORTEST_REPORTED_DRAG)
        callIfSet(moveCallback, true);
    // Not limited here: even a release without a fling starts a glide, whose target is clamped.
    getScrollLayer()->setPositionY(getDraggedPosition(touch).y);
}

void FastScrollView::onReleased(Point fling)
{
    if (canScroll())
        getScrollLayer()->runAction(getScrollAction(fling.y), SCROLL_ACTION);
}

}
