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
    target = node;
    elapsed = 0;
    begun = stopped = finished = false;
}

void Action::step(float seconds)
{
    if (isDone())
        return;
    Ref<Node> node = target.lock();
    if (!node)
        return stop();

    Ref<Action> self(this);
    Run run{ *node, stopped };
    if (!std::exchange(begun, true))
        begin(run);

    elapsed += seconds;
    bool isLast = elapsed + TIME_TOLERANCE >= duration;
    seek(run, isLast ? duration : elapsed);

    // A call inside the action may have started it anew.
    finished = isLast && begun;
}

Node* Action::getTarget() const
{
    return target.lock().get();
}

}
