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
    void runPhases(float seconds);

    uint64_t getFrame() const { return frame; }
    int getTaskCount() const;

private:
    friend class Agenda;

    struct Tasks {
        std::vector<Ref<Task>> ordered;
        std::vector<Ref<Task>> arrived;

        void tidy();
    };

    Scheduler();
    ~Scheduler();
    void add(Phase phase, Task* task);

    std::array<Tasks, static_cast<size_t>(Phase::Bindings) + 1> phases;
    uint64_t frame = 0;
};

}
