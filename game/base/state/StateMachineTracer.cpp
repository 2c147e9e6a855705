/*
 * Names integer states and counts repeats of the latest one, in one shared instance.
 */
#include "game/base/state/StateMachineTracer.h"

namespace korvan {

StateMachineTracer* StateMachineTracer::getInstance()
{
    static StateMachineTracer instance;
    return &instance;
}

std::string StateMachineTracer::getName(int state) const
{
    const auto found = names.find(state);
    return found == names.end() ? "" : found->second;
}

int StateMachineTracer::setState(int state)
{
    // Setting a new state three times gives 0, 1 and 2.
    repeats = state == currentState ? repeats + 1 : 0;
    currentState = state;
    return repeats;
}

}
