#pragma once

#include "engine/actions/Action.h"

namespace korvan {

// Room for one action that goes by its owner's time. A new one replaces the running one, which stops where it is.
// The action's own calls may start another in the slot, or clear it.
class ActionSlot {
public:
    // A null target leaves the slot empty.
    void start(engine::Node* target, engine::Ref<engine::Action> newAction);
    void clear();

    // True in the step that brings the action to its end, after which the slot is empty.
    bool step(float seconds);

    bool isRunning() const { return static_cast<bool>(action); }

private:
    engine::Ref<engine::Action> action;
};

}
