#pragma once

#include "engine/scene/Layer.h"
#include "game/ui/animation/EffectList.h"

namespace korvan {

// Animations in front of the stage's background, each until its "end" event. The layer is hidden while it has none.
class BikeBackgroundEffectLayer : public engine::Layer {
public:
    enum class EffectType { StageInsertion };

    static engine::Ref<BikeBackgroundEffectLayer> create() { return engine::make<BikeBackgroundEffectLayer>(); }

    // The effect is one that is stepped by hand, and keeps its position. A null one is ignored.
    void addEffect(engine::Ref<engine::QAVNode> effect, EffectType type);
    void enumerateEffects(EffectType type, const std::function<void(engine::QAVNode*)>& visit);
    void updateEffect(float seconds) { effects.step(seconds); }

private:
    EffectList effects; // tagged with their types
};

}
