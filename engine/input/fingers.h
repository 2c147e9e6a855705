#pragma once

namespace engine {

// What every control, list and thumbnail takes a finger's touch for.
constexpr float LONG_PRESS_SECONDS = 0.5f; // at rest
constexpr float SHORTEST_DRAG = 20; // points from where it came down: less is still a tap
constexpr float DOUBLE_TAP_SECONDS = 0.3f; // for the second touch of an eager finger
constexpr float DOUBLE_TAP_REACH = 50; // points from the first touch: what comes down further away is another one

}
