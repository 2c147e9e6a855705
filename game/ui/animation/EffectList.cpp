/*
 * Steps a list of animations and passes their events on. An entry counts as over once its node has
 * no parent, so removing one only detaches it, and step erases it later. That lets handlers call
 * any of these methods.
 */
#include "game/ui/animation/EffectList.h"

#include <algorithm>

namespace korvan {

using namespace engine;

QAVNode* EffectList::play(Node& parent, Ref<QAVNode> effect, Point position, int z, Events events, EventHandler onEvent)
{
    // An empty handler can't be called, so there is nothing to report.
    if (!onEvent)
        events.clear();
    if (!effect) {
        entries.push_back({ nullptr, [events, onEvent] { std::ranges::for_each(events, onEvent); } });
        return nullptr;
    }

    QAV::Animation& animation = effect->getAnimation();
    for (const std::string& event : events)
        animation.AddEventHandler(event, [onEvent, event] { onEvent(event); });
    const bool reportsEnd = std::ranges::find(events, "end") != events.end();
    // The node is held by plain pointer, as a Ref inside its own animation would keep it alive.
    animation.AddEventHandler("end", [node = effect.get(), onEnd = reportsEnd ? onEvent : nullptr] {
        node->removeFromParent();
        if (onEnd)
            onEnd("end");
    });
    effect->setPosition(position);
    return keep(parent, effect, z);
}

QAVNode* EffectList::keep(Node& parent, Ref<QAVNode> effect, int z)
{
    if (effect) {
        parent.addChild(effect, z);
        entries.push_back({ effect, nullptr });
    }
    return effect;
}

void EffectList::remove(const Node* effect)
{
    for (Entry& entry : entries) {
        if (effect && entry.effect == effect)
            return entry.effect->removeFromParent();
    }
}

void EffectList::clear()
{
    for (Entry& entry : entries) {
        entry.reportMissed = nullptr;
        if (entry.effect)
            entry.effect->removeFromParent();
    }
}

void EffectList::step(float seconds)
{
    // Indices survive a handler's additions, which may reallocate the list, and the count taken
    // beforehand leaves those additions for the next step.
    for (size_t index = 0, count = entries.size(); index < count; ++index) {
        // Taken out before the call, so it reports once and isn't moved while it runs.
        if (const auto reportMissed = std::exchange(entries[index].reportMissed, nullptr))
            reportMissed();
        else if (!entries[index].isOver())
            entries[index].effect->update(seconds);
    }
    std::erase_if(entries, std::mem_fn(&Entry::isOver));
}

bool EffectList::isEmpty() const
{
    // Entries that are over may still be in the list.
    return std::ranges::all_of(entries, &Entry::isOver);
}

}
