#pragma once

#include "engine/timeline/QAVNode.h"

namespace korvan {

// Room for one hand-stepped animation that leaves its parent at its "end" event. A new one replaces the running one,
// whose end is then never reported. The slot must live as long as it is stepped: make it a member of the parent.
class EffectSlot {
public:
    EffectSlot() = default;
    EffectSlot(const EffectSlot&) = delete;
    EffectSlot& operator=(const EffectSlot&) = delete;

    // Adds the effect to the parent. `onEnd` runs once it has left, and may fill the slot again. A null effect, whose
    // file is missing, ends in the next step. Gives the effect back.
    engine::QAVNode* play(engine::Node& parent, engine::Ref<engine::QAVNode> newEffect, engine::Point position,
        int z = 0, std::function<void()> onEnd = {});

    // Takes the effect away without reporting its end.
    void clear();

    void step(float seconds);

    // From `play` to the end, also for a missing file.
    bool isPlaying() const { return playing; }
    // Null when nothing is shown.
    engine::QAVNode* get() const { return effect; }
    engine::QAV::Movie* findMovie(std::string_view name) const { return effect ? effect->findMovie(name) : nullptr; }

private:
    void end();

    engine::Ref<engine::QAVNode> effect;
    std::function<void()> reportEnd;
    bool playing = false;
};

}
