/*
 * Turns the touches on a window into drags and flings of the layer inside it. A touch that is
 * accepted stops the running glide and notes where the layer is; each move goes to onDragged, and
 * the end goes to onReleased with the fling. The derived views decide there how the layer moves.
 * Glides run on the scroll layer under one tag, by which they are found and stopped.
 */
#include "game/ui/scroll/ScrollViewBase.h"

#include "engine/actions/Actions.h"
#include "engine/input/Input.h"

namespace korvan {

using namespace engine;
using namespace engine::actions;

namespace {

constexpr Size FIRST_SCROLL_SIZE{ 640, 480 };
constexpr float SHORTEST_FLING = 15; // points in the finger's last 1/60 s
constexpr float FLING_REACH = 10; // times those
constexpr float REST_REACH = 15; // points still to glide: too few to take away the row that a finger is coming for

float flingOf(float lastWay)
{
    // A last way of 20 gives a fling of 200, while 14 gives none, so that a finger that has nearly
    // come to rest doesn't throw the layer.
    return std::abs(lastWay) < SHORTEST_FLING ? 0 : lastWay * FLING_REACH;
}

}

ScrollViewBase::ScrollViewBase()
{
    setAnchorPoint(ANCHOR_CENTER);
    ScrollViewBase::setContentSize(visibleSize());
    scrollLayer->setContentSize(FIRST_SCROLL_SIZE);
    for (Layer* layer : { backgroundLayer.get(), scrollLayer.get() }) {
        layer->setAnchorPoint({});
        addChild(layer, layer == scrollLayer ? 1 : 0);
    }

    addListener({
        .onBegan = [this](const Touch& touch) { return beginTouch(touch); },
        .onMoved =
            [this](const Touch& touch) {
                if (touching)
                    onDragged(touch);
            },
        .onEnded = [this](const Touch&) { endTouch(Input::getInstance().getLastWay()); },
        .onCancelled = [this](const Touch&) { endTouch({}); },
    });
}

void ScrollViewBase::scrollToPoint(Point position, bool animated, float seconds, std::function<void()> onArrived)
{
    // Comes first, since it removes whatever action has the tag, and would take the new glide with
    // it.
    stopScrollAction();
    glideEnd = position;
    if (animated) {
        scrollLayer->runAction(
            sequence({ easeInOut(moveTo(seconds, position), 2), call(std::move(onArrived)) }), SCROLL_ACTION);
    } else {
        // If a drag began at -100 and has brought the layer to -150, a jump to -50 moves the start
        // to 0, and the same finger position then gives -50.
        scrollLayerStartPosition += position - scrollLayer->getPosition(); // a finger that drags goes on from there
        scrollLayer->setPosition(position);
    }
}

bool ScrollViewBase::isRushing() const
{
    return scrollLayer->getActionByTag(SCROLL_ACTION) && scrollLayer->getPosition().distanceTo(glideEnd) > REST_REACH;
}

void ScrollViewBase::setContentSize(Size size)
{
    ClipBoxNode::setContentSize(size);
    backgroundLayer->setContentSize(size);
}

void ScrollViewBase::onEnter()
{
    ClipBoxNode::onEnter();
    // A touch still marked as held from before would make beginTouch refuse every new one.
    touching = false;
}

Point ScrollViewBase::getDraggedPosition(const Touch& touch) const
{
    return scrollLayerStartPosition + touch.location - touch.startLocation;
}

Point ScrollViewBase::getLowestPosition() const
{
    // A window of 500 on content of 800 gives -300. Content smaller than the window gives a value
    // above 0, which the derived views check for before they scroll.
    return { getContentSize().width - getScrollSize().width, getContentSize().height - getScrollSize().height };
}

Ref<Action> ScrollViewBase::glideTo(Point position)
{
    // Set when the action is made, so an action from here is meant to be run at once: isRushing
    // measures against this point.
    glideEnd = position;
    return easeExponentialOut(moveTo(GLIDE_SECONDS, position));
}

bool ScrollViewBase::stopGlide()
{
    // Asked before the stop, after which the action could no longer be found.
    bool wasGliding = scrollLayer->getActionByTag(SCROLL_ACTION);
    scrollLayer->stopActionByTag(SCROLL_ACTION);
    return wasGliding;
}

bool ScrollViewBase::beginTouch(const Touch& touch)
{
    // While one finger holds the view, a second is turned down.
    if (!isVisible() || touching || !getViewRect().contains(touch.location) || !acceptsTouch(touch))
        return false;
    touching = true;
    stopScrollAction();
    scrollLayerStartPosition = scrollLayer->getPosition();
    return true;
}

void ScrollViewBase::endTouch(Point lastWay)
{
    // After yieldTouch the flag is already down, so the finger's end starts no glide.
    if (std::exchange(touching, false))
        onReleased({ flingOf(lastWay.x), flingOf(lastWay.y) });
}

}
