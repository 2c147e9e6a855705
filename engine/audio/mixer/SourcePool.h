#pragma once

#include "engine/audio/mixer/Source.h"

#include <deque>
#include <memory>

namespace engine {

// Hands out the device's sources, of which there are some hundreds, and takes them back. One that still sounds is
// freed as soon as it has fallen silent, or earlier when somebody needs it.
class SourcePool {
public:
    // Null when all are taken.
    std::unique_ptr<Source> take();
    void giveBack(std::unique_ptr<Source> source);

    void freeSilentOnes();
    bool isResting() const { return fading.empty(); }

private:
    std::deque<std::unique_ptr<Source>> fading; // oldest first
};

}
