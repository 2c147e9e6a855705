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

Control::HandlerId Control::addHandler(ControlEvent events, Handler handler)
{
    subscriptions.push_back({ ++lastId, static_cast<int>(events), std::move(handler) });
    return lastId;
}

Control::HandlerId Control::addTapHandler(std::function<void()> handler)
{
    return addHandler(ControlEvent::TouchUpInside, [handler = std::move(handler)](Control&, ControlEvent) {
        if (handler)
            handler();
    });
}

void Control::removeHandler(HandlerId id)
{
    std::erase_if(subscriptions, [id](const Subscription& subscription) { return subscription.id == id; });
}

void Control::removeHandlers(ControlEvent events)
{
    for (Subscription& subscription : subscriptions)
        subscription.events &= ~static_cast<int>(events);
    std::erase_if(subscriptions, [](const Subscription& subscription) { return subscription.events == 0; });
}

void Control::sendEvent(ControlEvent event)
{
    Ref<Control> self(this);
    for (const Subscription& due : std::vector(subscriptions)) {
        auto current = std::ranges::find(subscriptions, due.id, &Subscription::id);
        if (current != subscriptions.end() && (current->events & static_cast<int>(event)) && due.handler)
            due.handler(*this, event);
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
