/*
 * Tells taps, long presses and drags on a grid's cells apart. One shared CellTouch holds the state
 * of the touch under way: begin fills it and starts the hold timer, move may stop the timer or
 * mark the touch as strayed, and end decides whether it was a tap. A second finger is refused
 * until the first has ended or been cancelled.
 */
#include "game/app/unitbox/listenToCells.h"

#include "game/base/callIfSet.h"
#include "game/ui/fingers.h"
#include "game/ui/grid/VerticalGrid.h"

namespace korvan {

using namespace engine;

namespace {

constexpr char HOLD_TIMER[] = "holdCell";
constexpr float LONGEST_SCROLL_OF_A_TAP = 10;

// Lives in the grid's listener, and so no longer than the grid.
struct CellTouch {
    VerticalGrid& grid;
    CellHandlers handlers;
    bool isDown = false;
    bool isUsedUp = false;
    bool hasStrayed = false;
    int index = -1;
    float scrollStart = 0;

    float getScroll() const { return grid.getScroll()->getScrollLayer()->getPositionY(); }

    // With tapsMayStray, only the scrolling of the list counts: from 200 to 209 is still a tap, to
    // 211 isn't. Otherwise any drag rules a tap out. A hold that was used up does so in both
    // cases.
    bool isTap() const
    {
        bool hasScrolled = std::abs(getScroll() - scrollStart) > LONGEST_SCROLL_OF_A_TAP;
        return !isUsedUp && !(handlers.tapsMayStray ? hasScrolled : hasStrayed);
    }

    void finish()
    {
        isDown = false;
        grid.unschedule(HOLD_TIMER);
    }
};

bool begin(const std::shared_ptr<CellTouch>& finger, const Touch& touch)
{
    bool isListening = !finger->handlers.isListening || finger->handlers.isListening();
    if (finger->isDown || !isListening || !finger->grid.isVisibleInTree())
        return false;

    finger->isDown = true;
    finger->isUsedUp = finger->hasStrayed = false;
    finger->index = finger->grid.getTouchedIndex(touch.location);
    finger->scrollStart = finger->getScroll();
    // Only a touch on a cell can become a hold. The handler's answer decides whether lifting the
    // finger may still count as a tap.
    if (finger->index >= 0 && finger->handlers.onHeld) {
        finger->grid.scheduleOnce(HOLD_TIMER, LONG_PRESS_SECONDS, [finger, place = touch.location] {
            finger->isUsedUp = finger->handlers.onHeld(finger->index, place);
        });
    }
    return true;
}

void move(CellTouch& finger, const Touch& touch)
{
    bool strays = touch.getDistanceFromStart() >= SHORTEST_DRAG;
    // Sliding onto another cell ends the hold even when the way was too short for a drag.
    if (strays || finger.grid.getTouchedIndex(touch.location) != finger.index)
        finger.grid.unschedule(HOLD_TIMER);
    // The exchange lets onStrayed hear of a touch only once, however far it goes on.
    if (strays && !std::exchange(finger.hasStrayed, true))
        callIfSet(finger.handlers.onStrayed);
}

void end(CellTouch& finger, const Touch& touch)
{
    // Before the handler runs, so that the timer is stopped and the grid is free for the next
    // touch whatever the tap sets off.
    finger.finish();
    if (finger.isTap())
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
        .onCancelled = [finger](const Touch&) { finger->finish(); },
    });
}

}
