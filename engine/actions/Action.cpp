/*
 * Keeps the clock of an action: `start` resets it, and `step` adds time, calls `begin` once and
 * then `seek`. A stop or new start from inside those calls shows in the flag that `Run` refers to.
 */
#include "engine/actions/Action.h"

#include "engine/frame/Scheduler.h"
#include "engine/scene/Node.h"

namespace engine {

Action::Action(double duration)
    : duration(duration > 0 ? duration : 0)
{
}

Action::~Action() = default;

void Action::start(Node* node)
{
    isStepCut = true;
    target = node;
    elapsed = 0;
    begun = stopped = finished = false;
}

void Action::step(float seconds)
{
    if (isDone())
        return;
    Node* node = getTarget();
    if (!node)
        return stop();
    elapsed += seconds;
    if (isStepping)
        return;

    const StepHold held(node);
    // Keeps the action alive should a call inside it drop the last other reference.
    const Ref<Action> self(this);
    isStepping = true;
    isStepCut = false;
    const Run run{ *node, isStepCut };
    if (!std::exchange(begun, true))
        begin(run);

    // With a duration of 0.5, reaching 0.6 still seeks exactly 0.5.
    const bool isLast = elapsed + TIME_TOLERANCE >= duration;
    seek(run, isLast ? duration : elapsed);
    isStepping = false;

    // A call inside the action may have started it anew.
    finished = isLast && begun;
}

Node* Action::getTarget() const
{
    return target.lock().get();
}

}
