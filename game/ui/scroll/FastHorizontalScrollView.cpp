/*
 * Scrolls content sideways by moving the scroll layer's x. A drag places the layer directly, and
 * letting go starts a glide to where the fling would carry it. Both tell the position callback,
 * and so does a stop that cuts a glide short.
 */
#include "game/ui/scroll/FastHorizontalScrollView.h"

#include "engine/actions/Actions.h"
#include "game/base/callIfSet.h"

namespace korvan {

using namespace engine;

namespace {
constexpr float LONGEST_TAP_MOVE = 50;
constexpr int REPORTS_PER_GLIDE = 20;
}

void FastHorizontalScrollView::scrollToCenter(float x, float width)
{
    scrollToPoint({ x + (width - getContentSize().width) / 2, 0 }, false);
}

void FastHorizontalScrollView::stopScrollAction()
{
    if (stopGlide())
        reportPosition();
}

Ref<Action> FastHorizontalScrollView::getScrollAction(float distance)
{
    Point target = getScrollLayer()->getPosition() - Point(distance, 0);
    // Content narrower than the window has a lowest x above 0, and its target is then left as it
    // is.
    if (float limited = getLimitScrollPosX(target.x); getLowestPosition().x <= 0 && limited != target.x)
        target = { limited, 0 };
    auto report = actions::after(GLIDE_SECONDS / REPORTS_PER_GLIDE, whileAlive(this, [this] { reportPosition(); }));
    return actions::parallel({ glideTo(target), actions::repeat(report, REPORTS_PER_GLIDE) });
}

float FastHorizontalScrollView::getLimitScrollPosX(float x) const
{
    // With a window of 400 and content of 1000 the lowest x is -600, so -700 becomes -600 and 50
    // becomes 0.
    return x > 0 ? 0 : std::max(x, getLowestPosition().x);
}

void FastHorizontalScrollView::reportPosition()
{
    callIfSet(scrollPositionCallback, getScrollLayer()->getPositionX());
}

void FastHorizontalScrollView::onDragged(const Touch& touch)
{
    if (!canScroll())
        return;
    // Once set, this holds until release, even if the finger comes back to where it began.
    touchMove |= std::abs(touch.location.x - touch.startLocation.x) > LONGEST_TAP_MOVE;
    float x = getDraggedPosition(touch).x;
    // Pulling past an end is left to the case where a glide follows the release and brings the
    // layer back.
    if (limitViewSize || !enableFlickAction)
        x = getLimitScrollPosX(x);
    callIfSet(scrollPositionCallback, x);
    getScrollLayer()->setPositionX(x);
}

void FastHorizontalScrollView::onReleased(Point fling)
{
    // The distance counts leftwards, hence the sign: a fling of 200 to the right becomes -200,
    // which puts the target 200 higher in x.
    if (canScroll() && enableFlickAction)
        getScrollLayer()->runAction(getScrollAction(-fling.x), SCROLL_ACTION);
    touchMove = false;
}

}
