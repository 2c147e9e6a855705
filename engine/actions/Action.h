#pragma once

#include "engine/base/Ref.h"

namespace engine {

class Node;

// A change of a node over time. A node runs its own with `runAction`; an owner that keeps the time itself needs only
// `start`, `step` and `isDone`. An action holds its target during a step, and to the frame's end if the step has
// removed it; it is done when the target has died. They are made by the functions of Actions.h.
class Action : public RefCounted {
public:
    static constexpr int NO_TAG = -1;

    void start(Node* target);

    // The first step counts in full. One that comes from inside a call of this very action only adds its time.
    void step(float seconds);

    // Leaves the node where it is and skips everything that is left, calls included.
    void stop() { stopped = isStepCut = true; }

    bool isDone() const { return stopped || finished; }
    Node* getTarget() const;
    double getDuration() const { return duration; }

    int getTag() const { return tag; }
    void setTag(int newTag) { tag = newTag; }

    // A fresh copy for another node.
    virtual Ref<Action> clone() const = 0;

    // One step, as the actions nested in one another see it.
    struct Run {
        Node& node;
        bool& stopped;
    };

    // Takes the node's present state as the starting point.
    virtual void begin(Run run) = 0;

    // Shows the state `seconds` after the beginning. The last call gives exactly the duration.
    virtual void seek(Run run, double seconds) = 0;

protected:
    explicit Action(double duration);
    ~Action() override;

private:
    const double duration;
    WeakRef<Node> target;
    double elapsed = 0;
    int tag = NO_TAG;
    bool begun = false;
    bool stopped = false;
    bool finished = false;
    bool isStepping = false;
    bool isStepCut = false; // the step under way was overtaken by a stop or a new start
};

}
