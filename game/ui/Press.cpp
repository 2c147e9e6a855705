/*
 * Tells a tap from a drag and a long press: begin arms the hold timer, move and spoil rule the tap
 * out, and end gives the verdict.
 */
#include "game/ui/Press.h"

#include "engine/input/fingers.h"

namespace korvan {

void Press::begin(std::function<bool()> onHeld)
{
    stopWaitingForHold();
    down = true;
    strayed = usedUp = false;
    // When onHeld returns true, the press is used up and end reports no tap.
    if (onHeld)
        node.scheduleOnce(timer, engine::LONG_PRESS_SECONDS, [this, onHeld = std::move(onHeld)] { usedUp = onHeld(); });
}

bool Press::move(const engine::Touch& touch)
{
    if (strayed || touch.getDistanceFromStart() < engine::SHORTEST_DRAG)
        return false;
    spoil();
    return true;
}

void Press::spoil()
{
    strayed = true;
    stopWaitingForHold();
}

bool Press::end()
{
    stopWaitingForHold();
    // Clears `down`, so a second end without a new begin is no tap.
    return std::exchange(down, false) && !strayed && !usedUp;
}

}
