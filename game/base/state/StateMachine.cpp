/*
 * Runs the pending state's handler and goes on within the same step as long as handlers ask for a
 * further state with switchTo. A nextState without a handler means that nothing has been asked
 * for.
 */
#include "game/base/state/StateMachine.h"

#include <algorithm>
#include <utility>

namespace korvan {

void StateMachine::switchTo(State state)
{
    nextState = std::move(state);
    isWaiting = false;
}

void StateMachine::switchAtNextStep(State state)
{
    nextState = std::move(state);
    isWaiting = true;
}

void StateMachine::Exec()
{
    isExiting = false;
    isWaiting = false;
    if (!nextState.handler)
        return;

    isExecuting = true;
    do {
        runPendingState();
    } while (!isExiting && !isWaiting && nextState.handler);

    // A state whose handler asked for nothing becomes pending again and runs in the next step.
    // After exit() it isn't put back.
    if (!isExiting && !nextState.handler)
        nextState = currentState;
    isExecuting = false;
}

void StateMachine::runPendingState()
{
    // A copy runs, because a callback that answers at once may step the machine from inside the handler.
    const State running{ std::exchange(nextState.handler, nullptr), nextState.name };
    // The exchange has emptied nextState's handler, so one found there after the run is a new
    // request.
    currentState = running;
    running.handler();
    notify(running.name);
}

std::string StateMachine::to_string() const
{
    return (isExecuting ? currentState : nextState).name + ":";
}

void StateMachine::addObserver(StateMachineObserver* observer)
{
    if (std::ranges::count(observers, observer) == 0)
        observers.push_back(observer);
}

void StateMachine::removeObserver(StateMachineObserver* observer)
{
    std::erase(observers, observer);
}

void StateMachine::notify(const std::string& stateName)
{
    // An observer may remove itself or others while it is told; whoever is gone by then is
    // skipped.
    for (StateMachineObserver* observer : std::vector(observers)) {
        if (std::ranges::count(observers, observer) > 0)
            observer->onNotified(stateName);
    }
}

}
