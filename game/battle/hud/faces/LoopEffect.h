#pragma once

#include "game/ui/animation/movies.h"

namespace korvan {

// A hand-stepped animation without an end. It is made when first shown, and from then on only shown and hidden.
class LoopEffect {
public:
    void show(const AssetToken& token, Resources::QAV name, engine::Node& parent, engine::Point position, int z)
    {
        if (!std::exchange(isMade, true) && (effect = createEffect(token, name))) {
            effect->setPosition(position);
            parent.addChild(effect, z);
        }
        if (effect)
            effect->setVisible(true);
    }

    void hide()
    {
        if (effect)
            effect->setVisible(false);
    }

    void step(float seconds)
    {
        if (effect && effect->isVisible())
            effect->update(seconds);
    }

private:
    engine::Ref<engine::QAVNode> effect;
    bool isMade = false; // a missing file is asked for only once
};

}
