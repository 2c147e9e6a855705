#pragma once

#include <optional>

namespace korvan {

// The state of a flow controller whose states do their work once, on entry. Anybody may request a state; the
// controller's per-frame update asks `enter()` and runs that state's entry action. So at most one state is entered
// in a step, and never the same one twice running.
template <class State>
class EdgeTriggeredState {
public:
    void request(State next) { state = next; }
    State requested() const { return state; }
    State lastEntered() const { return lastState; }

    // The state to enter in this step, if another has been requested since the last.
    std::optional<State> enter()
    {
        if (state == lastState)
            return std::nullopt;
        lastState = state;
        return state;
    }

private:
    State lastState{};
    State state{};
};

}
