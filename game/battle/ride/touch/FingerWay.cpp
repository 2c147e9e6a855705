/*
 * Collects the finger's places by frame and deals them out evenly over the frame's steps.
 */
#include "game/battle/ride/touch/FingerWay.h"

#include "engine/frame/Scheduler.h"

#include <algorithm>

namespace korvan {

void FingerWay::add(Place place)
{
    const uint64_t now = engine::Scheduler::getInstance().getFrame();
    if (std::exchange(frame, now) != now) {
        places.clear();
        step = 0;
    }
    places.push_back(place);
}

FingerWay::Place FingerWay::follow()
{
    const auto& scheduler = engine::Scheduler::getInstance();
    const int steps = scheduler.getSteps();
    if (frame != scheduler.getFrame() || ++step >= steps)
        return places.back();
    // `step` is at least 1, so the index can't go below 0. Four places in two steps give index 1,
    // then the last.
    return places[(places.size() * step - 1) / steps];
}

}
