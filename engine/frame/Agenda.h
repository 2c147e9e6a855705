#pragma once

#include "engine/base/Ref.h"

#include <functional>
#include <string_view>
#include <vector>

namespace engine {

// The steps of a frame between the input and the drawing, in their order.
enum class Phase { Animations, Updates, Timers, Actions, Bindings };

struct Task;

// What one object has asked the frames to call, each task under a name. Every node has one; any other object that
// needs frames or timers keeps one as a member. Its tasks end with it, so they may capture `this`, and a task may
// cancel itself or destroy its agenda. Scheduling a name that is pending changes nothing.
class Agenda {
public:
    // An `owner` is kept alive for the length of each call.
    explicit Agenda(const RefCounted* owner = nullptr);
    Agenda(const Agenda&) = delete;
    Agenda& operator=(const Agenda&) = delete;
    ~Agenda();

    // Calls `step` with each frame's seconds. Within a phase, lower priorities come first.
    void everyFrame(
        std::string_view name, std::function<void(float)> step, Phase phase = Phase::Updates, int priority = 0);

    // Timers count from the next frame on and fire at most once a frame; 0 seconds mean the next frame.
    void every(std::string_view name, float seconds, std::function<void()> call);
    void once(std::string_view name, float seconds, std::function<void()> call);

    bool isScheduled(std::string_view name) const;
    void cancel(std::string_view name);
    void cancelAll();

    void setPaused(bool pause) { paused = pause; }
    bool isPaused() const { return paused; }

private:
    friend struct Task;
    Task* add(std::string_view name, Phase phase, int priority);

    const RefCounted* owner;
    std::vector<Ref<Task>> tasks;
    bool paused = false;
};

}
