/*
 * Plays one effect and reports its end once. With an effect, its "end" event leads to end();
 * without one, the next step does.
 */
#include "game/ui/animation/EffectSlot.h"

#include "game/base/callIfSet.h"
#include "game/ui/removeAndForget.h"

namespace korvan {

using namespace engine;

QAVNode* EffectSlot::play(Node& parent, Ref<QAVNode> newEffect, Point position, int z, std::function<void()> onEnd)
{
    clear();
    effect = std::move(newEffect);
    reportEnd = std::move(onEnd);
    playing = true;
    if (effect) {
        effect->getAnimation().AddEventHandler("end", [this] { end(); });
        effect->setPosition(position);
        parent.addChild(effect, z);
    }
    return effect;
}

void EffectSlot::clear()
{
    playing = false;
    reportEnd = nullptr;
    removeAndForget(effect);
}

void EffectSlot::step(float seconds)
{
    if (effect)
        effect->update(seconds);
    else if (playing)
        end();
}

void EffectSlot::end()
{
    // Clearing would drop the callback, so it is taken out first. It runs last because it may call
    // play, and clearing afterwards would remove the new effect.
    auto onEnd = std::move(reportEnd);
    clear();
    callIfSet(std::move(onEnd));
}

}
