#pragma once

#include <utility>

namespace korvan {

// An integer state that tells whoever sets it whether that was a change.
class StateMachineInt {
public:
    struct Change {
        bool hasChanged;
        int previous;
        int requested;
    };

    explicit StateMachineInt(int first = 0)
        : state(first)
    {
    }

    void init(int first) { state = first; }
    int getState() const { return state; }

    Change setState(int requested)
    {
        const int previous = std::exchange(state, requested);
        return { previous != requested, previous, requested };
    }

private:
    int state;
};

}
