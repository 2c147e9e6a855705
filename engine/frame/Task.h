#pragma once

#include "engine/frame/Agenda.h"

#include <cstdint>
#include <string>

namespace engine {

// One entry of an agenda. The scheduler shares it, so that it outlives a cancel from inside its own call.
struct Task : RefCounted {
    Agenda* agenda = nullptr; // null once cancelled
    std::string name;
    int priority = 0;

    std::function<void(float)> step;

    std::function<void()> fire;
    float interval = 0;
    double elapsed = 0;
    bool repeats = false;
    uint64_t startFrame = 0;

    bool isRunning = false;

    void run(float seconds, uint64_t frame);
    void cancel();

private:
    void runTimer(float seconds);
    void dropCallbacks();
};

}
