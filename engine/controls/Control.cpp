/*
 * Follows one finger from press to release, hands it on as virtual touch calls, and sends events
 * to the subscribed handlers. A touch enters through `take`; its moves go through `passOn`, and
 * its end or cancelling through `letGo`, which frees the finger and then calls `passOn` as well.
 * So the scroll check covers the last call too: once scrolled, a subclass gets a single
 * `onTouchCancelled` and then silence until the next touch. The state setters store their flag
 * first and then call `onStateChanged`.
 */
#include "engine/controls/Control.h"

#include "engine/input/fingers.h"
#include "engine/scene/Window.h"

namespace engine {

namespace {

// In the outermost window, where a control moves only when it is scrolled.
Point getPlaceInWindow(const Control& control)
{
    // The walk goes on to the root, so the last window found is the outermost. The content's
    // centre is measured because it is also the anchor, which a zoom leaves in place.
    const Node* window = nullptr;
    for (const Node* above = control.getParent(); above; above = above->getParent()) {
        if (dynamic_cast<const Window*>(above))
            window = above;
    }
    return window ? window->convertToNodeSpace(control.convertToWorldSpace(control.getContentSize().center()))
                  : Point();
}

}

Control::Control()
{
    setAnchorPoint(ANCHOR_CENTER);
    setCascadeOpacityEnabled(true);
    setCascadeColorEnabled(true);

    listener = addListener({
        .isControl = true,
        .onBegan = [this](const Touch& touch) { return take(touch); },
        .onMoved = [this](const Touch& touch) { passOn(touch, &Control::onTouchMoved); },
        .onEnded = [this](const Touch& touch) { letGo(touch, &Control::onTouchEnded); },
        .onCancelled = [this](const Touch& touch) { letGo(touch, &Control::onTouchCancelled); },
    });
}

bool Control::take(const Touch& touch)
{
    // A second finger is refused before `onTouchBegan` runs, since an override may already
    // highlight or send events there.
    if (hasFinger || !onTouchBegan(touch))
        return false;
    placeWhenTaken = getPlaceInWindow(*this);
    wasScrolled = false;
    return hasFinger = true;
}

// Whoever scrolls doesn't press the button that lies under the finger.
void Control::passOn(const Touch& touch, TouchFunction function)
{
    if (wasScrolled)
        return;
    wasScrolled = getPlaceInWindow(*this).distanceTo(placeWhenTaken) >= SHORTEST_DRAG && isScrolling(touch);
    (this->*(wasScrolled ? &Control::onTouchCancelled : function))(touch);
}

void Control::letGo(const Touch& touch, TouchFunction function)
{
    // Cleared before the call, because a handler reached through it may remove the control.
    hasFinger = false;
    passOn(touch, function);
}

void Control::addHandler(ControlEvent events, Handler handler)
{
    if (handler)
        subscriptions.push_back({ static_cast<int>(events), std::move(handler) });
}

void Control::addTapHandler(std::function<void()> handler)
{
    addHandler(ControlEvent::TouchUpInside, [handler = std::move(handler)](Control&, ControlEvent) {
        if (handler)
            handler();
    });
}

void Control::sendEvent(ControlEvent event)
{
    // Keeps the control alive while a handler removes it. The loop runs over a copy, so a handler
    // may subscribe another, which first hears the next event.
    Ref<Control> self(this);
    for (const Subscription& subscription : std::vector(subscriptions)) {
        if (subscription.events & static_cast<int>(event))
            subscription.handler(*this, event);
    }
}

void Control::setEnabled(bool enable)
{
    enabled = enable;
    onStateChanged();
}

void Control::setSelected(bool select)
{
    selected = select;
    onStateChanged();
}

void Control::setHighlighted(bool highlight)
{
    highlighted = highlight;
    onStateChanged();
}

ControlState Control::getState() const
{
    // Disabled wins over highlighted, and highlighted over selected. Resting is left out, which is
    // why it doesn't change the looks.
    if (!enabled)
        return ControlState::Disabled;
    if (highlighted)
        return ControlState::Highlighted;
    return selected ? ControlState::Selected : ControlState::Normal;
}

bool Control::isTouchInside(const Touch& touch) const
{
    return Rect(Point(), getContentSize()).contains(convertToNodeSpace(touch.location));
}

bool Control::onTouchBegan(const Touch& touch)
{
    return isEnabled() && isVisibleInTree() && isTouchInside(touch);
}

}
