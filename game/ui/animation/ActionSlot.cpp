/*
 * Starts, steps and stops a single action, emptying the slot before the action is told to stop.
 */
#include "game/ui/animation/ActionSlot.h"

namespace korvan {

using namespace engine;

void ActionSlot::start(Node* target, Ref<Action> newAction)
{
    clear();
    if (!target)
        return;
    action = std::move(newAction);
    action->start(target);
}

void ActionSlot::clear()
{
    if (const Ref<Action> running = std::exchange(action, nullptr))
        running->stop();
}

bool ActionSlot::step(float seconds)
{
    // This reference keeps the action alive while its own calls clear the slot.
    const Ref<Action> running = action;
    if (!running)
        return false;

    running->step(seconds);
    // A replaced action must not empty the slot of its successor.
    if (action != running || !running->isDone())
        return false;
    action = nullptr;
    return true;
}

}
