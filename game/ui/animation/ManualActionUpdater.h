#pragma once

#include "engine/actions/Action.h"

#include <vector>

namespace korvan {

// Actions that go by their owner's time instead of the frame's: the battle's layers step theirs with the battle's own
// time step. An action may register and clear others, or itself, while it is stepped.
class ManualActionUpdater {
public:
    ManualActionUpdater() = default;
    ManualActionUpdater(const ManualActionUpdater&) = delete;
    ManualActionUpdater& operator=(const ManualActionUpdater&) = delete;
    ~ManualActionUpdater() { clearActions(); }

    void registerAction(engine::Node* target, engine::Ref<engine::Action> action);
    void unregisterAction(engine::Action* action);
    void clearActions(const engine::Node* target);
    void clearActions();
    int getActionCount(const engine::Node* target) const;

    // Steps the actions in order of registering, or drops them all once the battle has stopped its animations.
    // What they register meanwhile begins at once, but gets no time before the next update.
    void update(float seconds);
    static bool isStopQav();

private:
    void step(size_t first, size_t end, float seconds);
    void dropFinished();

    // Those that are done or stopped stay until the end of the next update, so that a step never shifts the list.
    std::vector<engine::Ref<engine::Action>> actions;
    int runningUpdates = 0;
};

}
