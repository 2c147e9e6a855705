#include "game/ui/thumbnails/listenForPresses.h"

#include "game/base/callIfSet.h"
#include "game/ui/fingers.h"

namespace korvan {

using namespace engine;

namespace {

constexpr char HOLD_TIMER[] = "hold";

// Lives in the node's listener, and so no longer than the node.
struct Press {
    Node& node;
    PressHandlers handlers;
    bool isDown = false;
    bool isTap = false;
    bool hasLeft = false;

    bool covers(const Touch& touch) const { return node.getWorldBoundingBox().contains(touch.location); }

    void move(const Touch& touch)
    {
        hasLeft |= !covers(touch);
        if (touch.getDistanceFromStart() < SHORTEST_DRAG)
            return;
        isTap = false;
        node.unschedule(HOLD_TIMER);
    }

    void finish()
    {
        isDown = false;
        node.unschedule(HOLD_TIMER);
    }
};

bool begin(const std::shared_ptr<Press>& press, const Touch& touch)
{
    if (press->isDown || !press->covers(touch) || (press->handlers.isListening && !press->handlers.isListening()))
        return false;
    press->isDown = press->isTap = true;
    press->hasLeft = false;
    press->node.scheduleOnce(HOLD_TIMER, LONG_PRESS_SECONDS, [press] {
        if (press->handlers.onHeld && press->handlers.onHeld())
            press->isTap = false;
    });
    return true;
}

void end(Press& press, const Touch& touch)
{
    press.finish();
    if (press.isTap)
        callIfSet(press.handlers.onTapped);
    if (!press.covers(touch))
        return;
    callIfSet(press.handlers.onLiftedInside);
    if (!press.hasLeft)
        callIfSet(press.handlers.onStayedInside);
}

}

void listenForPresses(Node& node, PressHandlers handlers)
{
    auto press = std::make_shared<Press>(node, std::move(handlers));
    node.addListener({
        .onBegan = [press](const Touch& touch) { return begin(press, touch); },
        .onMoved = [press](const Touch& touch) { press->move(touch); },
        .onEnded = [press](const Touch& touch) { end(*press, touch); },
        .onCancelled = [press](const Touch&) { press->finish(); },
    });
}

}
