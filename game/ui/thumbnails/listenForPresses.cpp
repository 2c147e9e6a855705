/*
 * Turns the touches on a node into the handlers' calls. One shared state per listener follows a
 * finger from `begin` through `move` to `end`, while `Press` judges holding and tapping and the
 * state itself tracks whether the finger left the node. A cancelled touch ends the press without
 * calling a handler.
 */
#include "game/ui/thumbnails/listenForPresses.h"

#include "game/base/callIfSet.h"
#include "game/ui/Press.h"

namespace korvan {

using namespace engine;

namespace {

// Lives in the node's listener, and so no longer than the node.
struct Thumbnail {
    Node& node;
    PressHandlers handlers;
    // Of its own, since a node may have several listeners.
    std::string timer = "hold" + std::to_string(node.getListeners().size());
    // Has to stay below `node` and `timer`, since members are initialised in the order of their
    // declaration and this one is built from both.
    Press press{ node, timer };
    bool hasLeft = false;

    bool covers(const Touch& touch) const { return node.getWorldBoundingBox().contains(touch.location); }
};

bool begin(const std::shared_ptr<Thumbnail>& thumbnail, const Touch& touch)
{
    const PressHandlers& handlers = thumbnail->handlers;
    if (thumbnail->press.isDown() || !thumbnail->covers(touch) || (handlers.isListening && !handlers.isListening()))
        return false;
    thumbnail->hasLeft = false;
    thumbnail->press.begin([thumbnail] { return thumbnail->handlers.onHeld && thumbnail->handlers.onHeld(); });
    return true;
}

void move(Thumbnail& thumbnail, const Touch& touch)
{
    // Once set, it stays set until the next touch, even if the finger comes back.
    thumbnail.hasLeft |= !thumbnail.covers(touch);
    thumbnail.press.move(touch);
}

void end(Thumbnail& thumbnail, const Touch& touch)
{
    // A quick tap calls all four handlers in this order. After a hold that used the touch up, a
    // lift over the node calls only the last two.
    if (thumbnail.press.end())
        callIfSet(thumbnail.handlers.onTapped);
    if (!thumbnail.press.isUsedUp())
        callIfSet(thumbnail.handlers.onLifted);
    if (!thumbnail.covers(touch))
        return;
    callIfSet(thumbnail.handlers.onLiftedInside);
    if (!thumbnail.hasLeft)
        callIfSet(thumbnail.handlers.onStayedInside);
}

}

void listenForPresses(Node& node, PressHandlers handlers)
{
    auto thumbnail = std::make_shared<Thumbnail>(node, std::move(handlers));
    node.addListener({
        .onBegan = [thumbnail](const Touch& touch) { return begin(thumbnail, touch); },
        .onMoved = [thumbnail](const Touch& touch) { move(*thumbnail, touch); },
        .onEnded = [thumbnail](const Touch& touch) { end(*thumbnail, touch); },
        .onCancelled = [thumbnail](const Touch&) { thumbnail->press.end(); },
    });
}

}
