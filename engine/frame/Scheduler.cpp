/*
 * Runs the tasks of each phase in order of priority, once for every pass. New tasks wait in
 * `arrived`, and cancelled ones stay in `ordered` as dead entries, until the next pass over that
 * phase tidies both. Tasks can therefore start and cancel others while a pass is under way.
 */
#include "engine/frame/Scheduler.h"

#include "engine/frame/Task.h"

#include <algorithm>
#include <cmath>
#include <span>

namespace engine {

namespace {
constexpr float STEPS_PER_SECOND = 60;
constexpr int MOST_STEPS = 60; // beyond a second they get longer

bool isCancelled(const Ref<Task>& task)
{
    return !task->agenda;
}
}

Scheduler::Scheduler() = default;
Scheduler::~Scheduler() = default;

Scheduler& Scheduler::getInstance()
{
    static auto* scheduler = new Scheduler;
    return *scheduler;
}

void Scheduler::runPhases(float seconds)
{
    // At least one step, even for a very short frame: 0.05 s gives 3 steps, 0.004 s rounds to 0
    // and becomes 1, and 2 s are held at 60.
    steps = static_cast<int>(std::clamp(std::lround(seconds * STEPS_PER_SECOND), 1L, long{ MOST_STEPS }));
    secondsPlayed += seconds;
    for (Tasks& tasks : std::span(phases).first(phases.size() - 1))
        tasks.run(seconds, frame);
}

void Scheduler::endFrame()
{
    // Releasing an object may destroy it, and its destructor may hand over further ones. They land
    // in the emptied list and go in the next round.
    while (!kept.empty())
        std::exchange(kept, {});
}

int Scheduler::getTaskCount() const
{
    ptrdiff_t count = 0;
    for (const Tasks& tasks : phases) {
        count += std::ranges::count_if(tasks.ordered, std::not_fn(isCancelled));
        count += std::ranges::count_if(tasks.arrived, std::not_fn(isCancelled));
    }
    return static_cast<int>(count);
}

void Scheduler::add(Phase phase, Task* task)
{
    // Timers compare this with the running frame, so that they don't count the frame they were
    // started in.
    task->startFrame = frame;
    phases[static_cast<size_t>(phase)].arrived.emplace_back(task);
}

void Scheduler::Tasks::run(float seconds, uint64_t frame)
{
    tidy();
    for (auto& task : ordered)
        task->run(seconds, frame);
}

// The only place where `ordered` changes, so a pass never sees its list move.
void Scheduler::Tasks::tidy()
{
    std::erase_if(ordered, isCancelled);
    auto priorityOf = [](const Ref<Task>& task) { return task->priority; };
    // The upper bound puts a task behind those of equal priority, so these run in the order they
    // were added.
    for (auto& task : arrived)
        ordered.insert(std::ranges::upper_bound(ordered, task->priority, {}, priorityOf), task);
    arrived.clear();
}

}
