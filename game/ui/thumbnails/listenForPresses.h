#pragma once

#include "engine/scene/Node.h"

namespace korvan {

// What a thumbnail does with a finger. Any of them may be empty.
struct PressHandlers {
    std::function<bool()> isListening;
    // The finger has rested for half a second. True uses the touch up, so that lifting the finger is no tap.
    std::function<bool()> onHeld;
    // It was lifted without having strayed 20 points.
    std::function<void()> onTapped;
    // It was lifted, wherever it has gone, unless holding has used the touch up.
    std::function<void()> onLifted;
    // It was lifted over the node, whatever it did before.
    std::function<void()> onLiftedInside;
    // It was lifted without ever having left the node.
    std::function<void()> onStayedInside;
};

// Follows one finger at a time that comes down on the node. Lists underneath see the same touch.
void listenForPresses(engine::Node& node, PressHandlers handlers);

}
