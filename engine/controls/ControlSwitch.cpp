/*
 * Slides a thumb and a strip of two pictures together behind a mask, and keeps the on or off state
 * apart from their position. `slideTo` alone places them, from a share between 0 and 1 that a drag
 * or a tween supplies. The end of a touch, even a cancelled one, goes through `setOn`, which
 * slides from wherever the thumb is and sends ValueChanged only for a real change.
 */
#include "engine/controls/ControlSwitch.h"

#include "engine/actions/Actions.h"
#include "engine/graphics/nodes/ClippingNode.h"
#include "engine/input/fingers.h"

namespace engine {

namespace {

constexpr float MASK_THRESHOLD = 0.5f;
constexpr float SLIDE_SECONDS = 0.2f;
constexpr int SLIDE_ACTION = -100;

void passTintDown(Node& node)
{
    node.setCascadeOpacityEnabled(true);
    node.setCascadeColorEnabled(true);
}

// The strip's origin lies under the thumb; `side` is -1 for its left and 1 for its right.
void addSide(Node& strip, Sprite* picture, Node* label, float side)
{
    // Pictures 80 wide get their centres at -40 and 40, so they meet at the strip's origin.
    Point center{ side * picture->getContentSize().width / 2, 0 };
    for (Node* node : { static_cast<Node*>(picture), label }) {
        if (!node)
            continue;
        node->setPosition(center);
        strip.addChild(node);
    }
}

}

bool ControlSwitch::init(Parts newParts)
{
    parts = std::move(newParts);
    if (!parts.mask || !parts.on || !parts.off || !parts.thumb)
        return false;
    setContentSize(parts.mask->getContentSize());
    parts.mask->setPosition(getContentSize().center());

    strip = Node::create();
    passTintDown(*strip);
    addSide(*strip, parts.on, parts.onLabel, -1);
    addSide(*strip, parts.off, parts.offLabel, 1);

    auto window = ClippingNode::create(parts.mask);
    window->setAlphaThreshold(MASK_THRESHOLD);
    passTintDown(*window);
    window->addChild(strip);
    addChild(window);
    addChild(parts.thumb);
    // Needs the strip and the thumb, so it comes after both are set up.
    slideTo(1);
    return true;
}

void ControlSwitch::setOn(bool turnOn, bool animated)
{
    // A slide that is still running would fight the new one. The new one starts at the present
    // `slid`, so the thumb doesn't jump after a drag.
    stopActionByTag(SLIDE_ACTION);
    float end = turnOn ? 1 : 0;
    auto slide = [this, start = slid, end](Node&, float progress) { slideTo(std::lerp(start, end, progress)); };
    if (animated)
        runAction(actions::tween(SLIDE_SECONDS, slide), SLIDE_ACTION);
    else
        slideTo(end);

    // The state changes at once, even while the thumb is still on its way.
    if (std::exchange(on, turnOn) != turnOn)
        sendEvent(ControlEvent::ValueChanged);
}

float ControlSwitch::getTravel() const
{
    // At least 1, because `onTouchMoved` divides by it and a thumb may be as wide as the mask.
    return std::max(getContentSize().width - parts.thumb->getContentSize().width, 1.f);
}

void ControlSwitch::slideTo(float share)
{
    slid = std::clamp(share, 0.f, 1.f);
    // With a width of 100 and a thumb of 40 the travel is 60, so the centre runs from 20 at share
    // 0 to 80 at share 1.
    Point center = getContentSize().center() + Point((slid - 0.5f) * getTravel(), 0);
    strip->setPosition(center);
    parts.thumb->setPosition(center);
}

bool ControlSwitch::onTouchBegan(const Touch& touch)
{
    isDragged = false;
    return Control::onTouchBegan(touch);
}

void ControlSwitch::onTouchMoved(const Touch& touch)
{
    // Once dragged, it stays a drag, even if the finger comes back to its start.
    isDragged |= touch.getDistanceFromStart() >= SHORTEST_DRAG;
    if (!isDragged || !isEnabled())
        return;
    stopActionByTag(SLIDE_ACTION);
    // Measured in the switch's own space, so that the thumb keeps up with the finger when the
    // switch is scaled. From on, 45 to the left of a travel of 60 gives 0.25, which ends as off.
    float distance = convertToNodeSpace(touch.location).x - convertToNodeSpace(touch.startLocation).x;
    slideTo((on ? 1 : 0) + distance / getTravel());
}

void ControlSwitch::onTouchEnded(const Touch& touch)
{
    if (!isEnabled())
        return onTouchCancelled(touch);
    setOn(isDragged ? slid > 0.5f : !on, true);
}

void ControlSwitch::onTouchCancelled(const Touch&)
{
    setOn(on, true);
}

// Nobody slides it across without moving the list behind a little.
bool ControlSwitch::isScrolling(const Touch& touch) const
{
    // A tie counts as scrolling.
    const Point way = touch.location - touch.startLocation;
    return std::abs(way.x) <= std::abs(way.y);
}

}
