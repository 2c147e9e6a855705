/*
 * Runs one task for a frame, either as a step or as a timer, and lets it be cancelled from inside
 * its own call. A cancel cuts the link to the agenda at once, but while the call runs its
 * callbacks stay, since destroying a function that is executing would take its captures away.
 */
#include "engine/frame/Task.h"

#include "engine/frame/Scheduler.h"

namespace engine {

void Task::run(float seconds, uint64_t frame)
{
    if (!agenda || agenda->paused || isRunning)
        return;

    // Released last, after the agenda has been looked at for the final time; if this was the last
    // reference, the owner goes then.
    Ref<const RefCounted> owner(agenda->owner);
    isRunning = true;
    if (step)
        step(seconds);
    else if (frame > startFrame)
        runTimer(seconds);
    isRunning = false;
    if (!agenda)
        dropCallbacks();
}

void Task::cancel()
{
    agenda = nullptr;
    if (!isRunning)
        dropCallbacks();
}

void Task::runTimer(float seconds)
{
    elapsed += seconds;
    if (elapsed + TIME_TOLERANCE < interval)
        return;

    // The overshoot is carried, but a long frame doesn't leave a backlog of calls.
    elapsed = elapsed - interval < interval ? elapsed - interval : 0;
    // A timer that fires once leaves its agenda before the call, so the callback can schedule the
    // same name again or destroy the agenda.
    if (!repeats)
        agenda->cancel(name);
    fire();
}

void Task::dropCallbacks()
{
    step = nullptr;
    fire = nullptr;
}

}
