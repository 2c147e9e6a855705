#pragma once

#include "engine/scene/Node.h"

namespace engine {

// Joined with |, they say which events a handler wants.
enum class ControlEvent {
    TouchDown = 1,
    DragInside = 2,
    DragOutside = 4,
    DragEnter = 8,
    DragExit = 16,
    TouchUpInside = 32,
    TouchUpOutside = 64,
    TouchCancel = 128,
    ValueChanged = 256,
    All = 511,
};

constexpr ControlEvent operator|(ControlEvent first, ControlEvent second)
{
    return static_cast<ControlEvent>(static_cast<int>(first) | static_cast<int>(second));
}

enum class ControlState { Normal, Highlighted, Selected, Disabled };

// What buttons, switches and edit boxes share: a state, handlers for their events, and one finger at a time.
// A control is anchored at its centre and passes its colour and opacity down. It claims a touch without swallowing it,
// so only other controls behind it are kept out. Hidden, disabled or at rest, it takes nothing; transparent, it still
// does. When it is scrolled under the finger, it lets go.
class Control : public Node {
public:
    // Handlers end with the control, and may remove it.
    using Handler = std::function<void(Control& sender, ControlEvent event)>;

    void addHandler(ControlEvent events, Handler handler);
    // For touch-up-inside.
    void addTapHandler(std::function<void()> handler);

    // Calls the handlers, as if it had happened.
    void sendEvent(ControlEvent event);

    bool isEnabled() const { return enabled && !resting; }
    virtual void setEnabled(bool enable);
    // For a moment, as while it slides in: at rest it takes nothing either, but keeps its looks.
    void setResting(bool rest) { resting = rest; }
    bool isSelected() const { return selected; }
    virtual void setSelected(bool select);
    bool isHighlighted() const { return highlighted; }
    virtual void setHighlighted(bool highlight);
    ControlState getState() const;

    virtual bool isTouchInside(const Touch& touch) const;

protected:
    Control();

    // As in InputHandlers. This `onTouchBegan` only says whether the control may take the touch.
    virtual bool onTouchBegan(const Touch& touch);
    virtual void onTouchMoved(const Touch&) {}
    virtual void onTouchEnded(const Touch&) {}
    virtual void onTouchCancelled(const Touch&) {}

    // Whether a finger that scrolls the control means to scroll, and so presses nothing.
    virtual bool isScrolling(const Touch&) const { return true; }

    virtual void onStateChanged() {}

private:
    struct Subscription {
        int events;
        Handler handler;
    };

    using TouchFunction = void (Control::*)(const Touch&);

    bool take(const Touch& touch);
    void passOn(const Touch& touch, TouchFunction function);
    void letGo(const Touch& touch, TouchFunction function);

    std::vector<Subscription> subscriptions;
    Ref<Listener> listener;
    bool hasFinger = false;
    Point placeWhenTaken; // by the finger, in the outermost window
    bool wasScrolled = false; // since then
    bool enabled = true;
    bool resting = false;
    bool selected = false;
    bool highlighted = false;
};

}
