#pragma once

#include "engine/actions/Action.h"
#include "engine/frame/Agenda.h"

#include <cstdint>

namespace engine {

// The actions that one node runs by itself. One that is started during a frame first steps in the next.
class RunningActions {
public:
    explicit RunningActions(Node& node);

    void add(Ref<Action> action);
    void stop(Action* action);
    void stopAll();

    Action* findByTag(int tag) const;
    int count() const { return static_cast<int>(entries.size()); }

    void setPaused(bool paused) { agenda.setPaused(paused); }

private:
    struct Entry {
        Ref<Action> action;
        uint64_t lastFrame;
    };

    void step(float seconds);
    void remove(Action* action);

    Node& node;
    std::vector<Entry> entries;
    Agenda agenda;
};

}
