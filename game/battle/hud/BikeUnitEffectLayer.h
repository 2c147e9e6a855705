#pragma once

#include "engine/scene/Layer.h"
#include "game/assets/AssetToken.h"
#include "game/ui/animation/EffectList.h"

namespace korvan {

// Where actions play their short animations: wind-ups, bullets and hits. In lightweight mode nothing of it is drawn,
// but all events still come.
class BikeUnitEffectLayer : public engine::Layer {
public:
    using Files = std::vector<std::string>;
    using Effects = std::vector<engine::Ref<engine::QAVNode>>;

    static engine::Ref<BikeUnitEffectLayer> create(const AssetToken& token)
    {
        return engine::create<BikeUnitEffectLayer>(token);
    }
    bool init(const AssetToken& token);

    void updateUnitEffectLayer(float seconds) { effects.step(seconds); }

    // One effect a file, each until its "end" event. Missing files are skipped.
    void playSkillEffect(engine::Point point, const Files& files, float scale);

    // One effect, whose listed events are reported. Those of a missing one all come in the next update, in order.
    void playSkillEffect(engine::Point point, const std::string& file, EffectList::Events events, float scale,
        bool isVisible, EffectList::EventHandler onEvent);
    void playQavAndAddEvent(engine::Point point, engine::Ref<engine::QAVNode> effect, EffectList::Events events,
        float scale, int z, bool isVisible, EffectList::EventHandler onEvent);

    // Effects that the caller moves and removes: bullets.
    Effects createEffects(const Files& files, bool flipX);

    void removeEffect(const Node* effect) { effects.remove(effect); }
    void removeAllEffects() { effects.clear(); }

private:
    AssetToken token;
    EffectList effects;
};

}
