#pragma once

#include "engine/input/Touch.h"

#include <cstdint>
#include <optional>
#include <vector>

namespace korvan {

// Where the newest finger has been in the running frame. The steps that a long frame is ridden in see it bit by bit, as
// so many frames would have.
class FingerWay {
public:
    using Place = std::optional<engine::Touch>; // nothing where the finger is up

    void add(Place place);
    const Place& getLast() const { return places.back(); }
    bool isOf(const engine::Touch& touch) const { return places.back() && places.back()->id == touch.id; }

    // The place in the next step of the frame; in its last one, and in later frames, where the way ended.
    Place follow();

private:
    std::vector<Place> places{ std::nullopt };
    uint64_t frame = 0;
    int step = 0;
};

}
