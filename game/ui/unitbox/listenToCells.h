#pragma once

#include "engine/base/Geometry.h"

#include <functional>

namespace korvan {

class VerticalGrid;

// What a list does with a finger. Any of them may be empty.
struct CellHandlers {
    std::function<bool()> isListening;
    // The finger has rested on an item for half a second. True uses the touch up, so that lifting the finger is no tap.
    std::function<bool(int index)> onHeld;
    // It has strayed 20 points from where it came down.
    std::function<void()> onStrayed;
    // It was lifted, over an item or not.
    std::function<void(engine::Point location)> onTapped;
    // Taps may stray, as long as the list doesn't scroll under them.
    bool tapsMayStray = false;
};

// Follows one finger at a time over a list. The scroll view sees the same touch.
void listenToCells(VerticalGrid& grid, CellHandlers handlers);

}
