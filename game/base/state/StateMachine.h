#pragma once

#include <functional>
#include <string>
#include <vector>

namespace korvan {

// Hears the name of every state that has run, repeats included.
class StateMachineObserver {
public:
    virtual void onNotified(const std::string& stateName) = 0;

protected:
    ~StateMachineObserver() = default;
};

// A machine of named states whose current state runs on every step, and whose states may chain within one step.
// The owner must outlive the step: one that a state may remove from the stage holds itself around `Exec`.
class StateMachine {
public:
    struct State {
        std::function<void()> handler;
        std::string name;
    };

    // From a handler, the new state runs in the same step; from outside, in the next `Exec`.
    void switchTo(State state);

    // The new state waits for the next step.
    void switchAtNextStep(State state);

    // Ends this step after the running handler, which is not run again.
    void exit() { isExiting = true; }

    // One step.
    void Exec();

    // The name of the running state, or between steps of the pending one, followed by ":".
    std::string to_string() const;

    void addObserver(StateMachineObserver* observer);
    void removeObserver(StateMachineObserver* observer);
    void notify(const std::string& stateName);

private:
    void runPendingState();

    State currentState;
    State nextState; // without a handler when none is pending
    bool isWaiting = false;
    bool isExiting = false;
    bool isExecuting = false;
    std::vector<StateMachineObserver*> observers;
};

}
