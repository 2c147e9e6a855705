/*
 * Keeps the named tasks of one object and shares each with the scheduler, which runs them. A new
 * task is linked back to its agenda and queued for its phase, unless the name is pending.
 * Cancelling takes the task off the list here and cuts that link, by which the scheduler knows
 * that it can drop its own share.
 */
#include "engine/frame/Agenda.h"

#include "engine/frame/Scheduler.h"
#include "engine/frame/Task.h"

#include <algorithm>

namespace engine {

namespace {
auto named(std::string_view name)
{
    return [name](const Ref<Task>& task) { return task->name == name; };
}
}

Agenda::Agenda(const RefCounted* owner)
    : owner(owner)
{
}

Agenda::~Agenda()
{
    cancelAll();
}

void Agenda::everyFrame(std::string_view name, std::function<void(float)> step, Phase phase, int priority)
{
    if (Task* task = add(name, phase, priority))
        task->step = std::move(step);
}

void Agenda::every(std::string_view name, float seconds, std::function<void()> call)
{
    // `once` adds nothing for a pending name, and `tasks.back()` would then be some other task, or
    // none at all.
    if (isScheduled(name))
        return;
    once(name, seconds, std::move(call));
    tasks.back()->repeats = true;
}

void Agenda::once(std::string_view name, float seconds, std::function<void()> call)
{
    if (Task* task = add(name, Phase::Timers, 0)) {
        task->fire = std::move(call);
        task->interval = seconds;
    }
}

bool Agenda::isScheduled(std::string_view name) const
{
    return std::ranges::any_of(tasks, named(name));
}

void Agenda::cancel(std::string_view name)
{
    auto found = std::ranges::find_if(tasks, named(name));
    if (found == tasks.end())
        return;
    // This reference holds the task after the erase. Its callbacks are dropped last, so that
    // destructors of what they captured find a list without it.
    Ref<Task> task = *found;
    tasks.erase(found);
    task->cancel();
}

void Agenda::cancelAll()
{
    // The list is emptied before the first task is cancelled, so the loop walks a vector that
    // nobody else can change.
    for (auto& task : std::exchange(tasks, {}))
        task->cancel();
}

Task* Agenda::add(std::string_view name, Phase phase, int priority)
{
    if (isScheduled(name))
        return nullptr;

    Task* task = tasks.emplace_back(make<Task>());
    task->agenda = this;
    task->name = name;
    task->priority = priority;
    Scheduler::getInstance().add(phase, task);
    return task;
}

}
