#include "engine/controls/Control.h"

namespace engine {

Control::Control()
{
    setAnchorPoint(ANCHOR_CENTER);
    setCascadeOpacityEnabled(true);
    setCascadeColorEnabled(true);

    auto letGoAnd = [this](void (Control::*finish)(const Touch&)) {
        return [this, finish](const Touch& touch) {
            hasFinger = false;
            (this->*finish)(touch);
        };
    };
    listener = addListener({
        .isControl = true,
        .onBegan = [this](const Touch& touch) { return !hasFinger && (hasFinger = onTouchBegan(touch)); },
        .onMoved = [this](const Touch& touch) { onTouchMoved(touch); },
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
