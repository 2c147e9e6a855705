#include "engine/controls/Control.h"

#include "engine/input/fingers.h"
#include "engine/scene/Window.h"

namespace engine {

namespace {

// What a control remembers of the finger on it.
struct Hold {
    Point place; // of the control, when the finger came down
    bool isLost = false; // the control has been scrolled since
};

// In the outermost window, where a control moves only when it is scrolled.
Point getPlaceInWindow(const Control& control)
{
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

    auto hold = std::make_shared<Hold>();
    auto take = [this, hold](const Touch& touch) {
        if (hasFinger || !onTouchBegan(touch))
            return false;
        *hold = { getPlaceInWindow(*this) };
        return hasFinger = true;
    };
    // Whoever scrolls doesn't press the button that lies under the finger.
    auto unlessScrolled = [this, hold](void (Control::*call)(const Touch&), const Touch& touch) {
        if (hold->isLost)
            return;
        hold->isLost = getPlaceInWindow(*this).distanceTo(hold->place) >= SHORTEST_DRAG && isScrolling(touch);
        (this->*(hold->isLost ? &Control::onTouchCancelled : call))(touch);
    };
    auto letGoAnd = [this, unlessScrolled](void (Control::*finish)(const Touch&)) {
        return [=, this](const Touch& touch) {
            hasFinger = false;
            unlessScrolled(finish, touch);
        };
    };
    listener = addListener({
        .isControl = true,
        .onBegan = take,
        .onMoved = [=](const Touch& touch) { unlessScrolled(&Control::onTouchMoved, touch); },
        .onEnded = letGoAnd(&Control::onTouchEnded),
        .onCancelled = letGoAnd(&Control::onTouchCancelled),
    });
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
    return enabled && isVisibleInTree() && isTouchInside(touch);
}

}
