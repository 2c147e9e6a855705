#pragma once

#include "engine/base/Geometry.h"

#include <cstdint>
#include <optional>
#include <vector>

namespace korvan {

// Where a finger has been in the running frame. The steps that a long frame is ridden in see it bit by bit, as so many
// frames would have.
class FingerWay {
public:
    using Place = std::optional<engine::Point>; // nothing where the finger is up

    void add(Place place);
    bool isDown() const { return places.back().has_value(); }

    // The place in the next step of the frame; in its last one, and in later frames, where the way ended.
    Place follow();

private:
    std::vector<Place> places{ std::nullopt };
    uint64_t frame = 0;
    int step = 0;
};

}
