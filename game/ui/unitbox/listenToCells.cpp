/*
 * Turns the touches on a grid into holds, strays and taps. The four listener functions share one
 * CellTouch: begin notes the cell and the scroll position where the finger came down, and move and
 * end compare with them.
 */
#include "game/ui/unitbox/listenToCells.h"

#include "engine/input/fingers.h"
#include "game/base/callIfSet.h"
#include "game/ui/Press.h"
#include "game/ui/grid/VerticalGrid.h"

namespace korvan {

using namespace engine;

namespace {

// Lives in the grid's listener, and so no longer than the grid.
struct CellTouch {
    VerticalGrid& grid;
    CellHandlers handlers;
    Press press{ grid, "holdCell" };
    int index = -1;
    float scrollStart = 0;

    float getScroll() const { return grid.getScroll()->getScrollLayer()->getPositionY(); }
    bool hasScrolled() const { return std::abs(getScroll() - scrollStart) >= SHORTEST_DRAG; }
};

// Returning false leaves the touch alone: while another finger is down, while the owner isn't
// listening, or while the grid is hidden. An empty isListening counts as yes.
bool begin(const std::shared_ptr<CellTouch>& finger, const Touch& touch)
{
    bool isListening = !finger->handlers.isListening || finger->handlers.isListening();
    if (finger->press.isDown() || !isListening || !finger->grid.isVisibleInTree())
        return false;

    finger->index = finger->grid.getTouchedIndex(touch.location);
    finger->scrollStart = finger->getScroll();
    std::function<bool()> onHeld;
    // A touch beside the items has a negative index and nothing to hold, but it is still followed,
    // as it may end as a tap.
    if (finger->index >= 0 && finger->handlers.onHeld)
        onHeld = [finger] { return finger->handlers.onHeld(finger->index); };
    finger->press.begin(std::move(onHeld));
    return true;
}

void move(CellTouch& finger, const Touch& touch)
{
    // The hold would report the index from begin, so it is called off once the finger is over
    // another cell.
    if (finger.grid.getTouchedIndex(touch.location) != finger.index)
        finger.press.stopWaitingForHold();
    if (finger.press.move(touch))
        callIfSet(finger.handlers.onStrayed);
}

void end(CellTouch& finger, const Touch& touch)
{
    // The press has to end whichever rule decides below, or begin would refuse the next finger.
    const bool isTap = finger.press.end();
    if (finger.handlers.tapsMayStray ? !finger.press.isUsedUp() && !finger.hasScrolled() : isTap)
        callIfSet(finger.handlers.onTapped, touch.location);
}

}

void listenToCells(VerticalGrid& grid, CellHandlers handlers)
{
    auto finger = std::make_shared<CellTouch>(grid, std::move(handlers));
    grid.addListener({
        .onBegan = [finger](const Touch& touch) { return begin(finger, touch); },
        .onMoved = [finger](const Touch& touch) { move(*finger, touch); },
        .onEnded = [finger](const Touch& touch) { end(*finger, touch); },
        .onCancelled = [finger](const Touch&) { finger->press.end(); },
    });
}

}
