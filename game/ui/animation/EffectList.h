#pragma once

#include "engine/timeline/QAVNode.h"

namespace korvan {

// Any number of hand-stepped animations. One is forgotten as soon as it has no parent, whoever removed it. Handlers
// may add and remove effects during a step; those added are first stepped in the next.
class EffectList {
public:
    using Events = std::vector<std::string>;
    using EventHandler = std::function<void(const std::string& event)>;

    // Adds the effect to the parent, which it leaves at its "end" event. `onEvent` hears the listed events; "end"
    // comes after the effect has left. For a null effect, whose file is missing, they all come in the next step, in
    // the list's order. Gives the effect back.
    engine::QAVNode* play(engine::Node& parent, engine::Ref<engine::QAVNode> effect, engine::Point position, int z = 0,
        Events events = {}, EventHandler onEvent = {});

    // The same for an effect that stays until it is removed.
    engine::QAVNode* keep(engine::Node& parent, engine::Ref<engine::QAVNode> effect, int z = 0);

    // Neither reports any more events. A node that isn't in the list is left alone.
    void remove(const engine::Node* effect);
    void clear();

    void step(float seconds);

    bool isEmpty() const;

private:
    struct Entry {
        engine::Ref<engine::QAVNode> effect;
        std::function<void()> reportMissed; // for a missing effect

        bool isOver() const { return !reportMissed && !(effect && effect->getParent()); }
    };

    // Entries that are over stay until the end of the next step, so that a handler never shifts the list.
    std::vector<Entry> entries;
};

}
