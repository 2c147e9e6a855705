#pragma once

#include "engine/scene/Node.h"

#include <array>

namespace korvan {

// Three copies of a picture side by side that scroll for ever: the one that has left on one side goes round to the
// other, and takes its children along. It is every row of scenery, and the ground.
struct WrappingRow {
    std::array<engine::Ref<engine::Node>, 3> copies; // from left to right
    float period = 0; // from one copy to the next
    float leftEdge = 0; // of the screen
    float x = 0; // of the first copy

    // Moves left by `distance`, and returns the copy that has gone round, if any: at most one a call.
    engine::Node* slide(float distance, float y);
};

}
