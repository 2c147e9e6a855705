/*
 * Keeps a list of started actions and steps them with the time it is given. Stopping an action
 * leaves it in the list; only dropFinished takes entries out, and not while an update runs.
 */
#include "game/ui/animation/ManualActionUpdater.h"

#include "game/Openers.h"

#include <algorithm>

namespace korvan {

using namespace engine;

void ManualActionUpdater::registerAction(Node* target, Ref<Action> action)
{
    action->start(target);
    // An action that is still listed is restarted in its old place, as a second entry would step
    // it twice.
    if (std::ranges::find(actions, action) == actions.end())
        actions.push_back(std::move(action));
}

void ManualActionUpdater::unregisterAction(Action* action)
{
    // Only addresses are compared, so a pointer that isn't in the list is never followed.
    if (std::ranges::find(actions, action, &Ref<Action>::get) != actions.end())
        action->stop();
}

void ManualActionUpdater::clearActions(const Node* target)
{
    for (auto& action : actions) {
        if (action->getTarget() == target)
            action->stop();
    }
}

void ManualActionUpdater::clearActions()
{
    for (auto& action : actions)
        action->stop();
    dropFinished();
}

int ManualActionUpdater::getActionCount(const Node* target) const
{
    auto runsOnTarget = [target](auto& action) { return !action->isDone() && action->getTarget() == target; };
    return static_cast<int>(std::ranges::count_if(actions, runsOnTarget));
}

void ManualActionUpdater::update(float seconds)
{
    if (isStopQav())
        return clearActions();

    ++runningUpdates;
    const size_t registeredBefore = actions.size();
    step(0, registeredBefore, seconds);
    // Actions registered during the first pass get a step of no time, which applies their starting
    // state.
    step(registeredBefore, actions.size(), 0);
    --runningUpdates;
    dropFinished();
}

void ManualActionUpdater::step(size_t first, size_t end, float seconds)
{
    // Registering may reallocate the list, which an index survives.
    for (size_t index = first; index < end; ++index)
        actions[index]->step(seconds);
}

void ManualActionUpdater::dropFinished()
{
    // Updates may nest, and only the outermost may shift the list.
    if (runningUpdates == 0)
        std::erase_if(actions, [](auto& action) { return action->isDone(); });
}

bool ManualActionUpdater::isStopQav()
{
    return openers::getIsStopAllQav();
}

}
