/*
 * Steps a node's actions once a frame and drops those that are done. `add` starts an action and
 * asks `agenda` to call `step` each frame, until the list is empty. What is due is decided by the
 * frame noted in each entry, not by a place in the list, so actions may come and go during a step.
 */
#include "engine/actions/RunningActions.h"

#include "engine/frame/Scheduler.h"
#include "engine/scene/Node.h"

#include <algorithm>

namespace engine {

RunningActions::RunningActions(Node& node)
    : node(node)
    , agenda(&node)
{
}

void RunningActions::add(Ref<Action> action)
{
    // Adding an action again moves it to the end; listed twice, it would step twice a frame.
    remove(action);
    action->start(&node);
    entries.push_back({ std::move(action), Scheduler::getInstance().getFrame() });
    agenda.everyFrame("actions", [this](float seconds) { step(seconds); }, Phase::Actions);
}

void RunningActions::stop(Action* action)
{
    action->stop();
    remove(action);
}

void RunningActions::stopAll()
{
    agenda.cancelAll();
    // The list is detached first, so whatever a `stop` sets off cannot disturb this loop.
    for (Entry& entry : std::exchange(entries, {}))
        entry.action->stop();
}

Action* RunningActions::findByTag(int tag) const
{
    auto found = std::ranges::find(entries, tag, [](const Entry& entry) { return entry.action->getTag(); });
    return found == entries.end() ? nullptr : found->action.get();
}

void RunningActions::step(float seconds)
{
    // Any step may change the list, so the next action is looked up afresh each time.
    uint64_t frame = Scheduler::getInstance().getFrame();
    auto isDue = [frame](const Entry& entry) { return entry.lastFrame < frame; };
    while (!agenda.isPaused()) {
        auto due = std::ranges::find_if(entries, isDue);
        if (due == entries.end())
            break;
        due->lastFrame = frame;
        // Held here because the step may erase the entry that `due` points to.
        Ref<Action> action = due->action;
        action->step(seconds);
        if (action->isDone())
            remove(action);
    }
    if (entries.empty())
        agenda.cancelAll();
}

void RunningActions::remove(Action* action)
{
    // Held, so that what it captured dies only when the list is whole again.
    Ref<Action> held(action);
    std::erase_if(entries, [action](const Entry& entry) { return entry.action == action; });
}

}
