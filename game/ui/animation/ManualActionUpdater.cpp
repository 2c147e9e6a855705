#include "game/ui/animation/ManualActionUpdater.h"

#include "game/Openers.h"

#include <algorithm>

namespace korvan {

using namespace engine;

void ManualActionUpdater::registerAction(Node* target, Ref<Action> action)
{
    action->start(target);
    if (std::ranges::find(actions, action) == actions.end())
        actions.push_back(std::move(action));
}

void ManualActionUpdater::unregisterAction(Action* action)
{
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
    for (auto& action : std::exchange(actions, {}))
        action->stop();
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

    for (size_t index = 0; index < actions.size(); ++index) {
        if (Ref<Action> action = actions[index]; !action->isDone())
            action->step(seconds);
    }
    std::erase_if(actions, [](auto& action) { return action->isDone(); });
}

bool ManualActionUpdater::isStopQav()
{
    return openers::getIsStopAllQav();
}

}
