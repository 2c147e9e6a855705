#pragma once

#include "engine/frame/Agenda.h"

#include <array>
#include <cstdint>

namespace engine {

// Twelve frames of 1/60 s must complete 0.2 s, whatever the rounding of their sum.
inline constexpr double TIME_TOLERANCE = 1e-5;

// Runs the tasks of all agendas, phase by phase. The director drives it; everybody else talks to an Agenda.
class Scheduler {
public:
    static Scheduler& getInstance();

    // What is started from here on belongs to the new frame.
    void beginFrame() { ++frame; }
    void runPhases(float seconds); // all but the bindings, which follow on the scene that is drawn
    void runBindings(float seconds) { phases.back().run(seconds, frame); }
    void endFrame();

    // For an object that has lost its last owner while its own code still runs further up the stack.
    void keepUntilFrameEnds(Ref<const RefCounted> object) { kept.push_back(std::move(object)); }

    uint64_t getFrame() const { return frame; }
    // How many frames of 1/60 s the running one stands for. Rules that go by the frame take so many steps in it.
    int getSteps() const { return steps; }
    // Of all frames so far.
    double getSecondsPlayed() const { return secondsPlayed; }
    int getTaskCount() const;

private:
    friend class Agenda;

    struct Tasks {
        std::vector<Ref<Task>> ordered;
        std::vector<Ref<Task>> arrived;

        void run(float seconds, uint64_t frame);
        void tidy();
    };

    Scheduler();
    ~Scheduler();
    void add(Phase phase, Task* task);

    std::array<Tasks, static_cast<size_t>(Phase::Bindings) + 1> phases;
    std::vector<Ref<const RefCounted>> kept;
    uint64_t frame = 0;
    int steps = 1;
    double secondsPlayed = 0;
};

// Holds a node while it is stepped by hand. If the step has removed it, it lives on to the frame's end, since whoever
// stepped it may be the node itself.
class StepHold {
public:
    explicit StepHold(const RefCounted* object)
        : object(object)
    {
    }
    StepHold(const StepHold&) = delete;
    ~StepHold()
    {
        if (object && object->getReferenceCount() == 1)
            Scheduler::getInstance().keepUntilFrameEnds(std::move(object));
    }

private:
    Ref<const RefCounted> object;
};

}
