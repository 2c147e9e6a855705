#pragma once

#include "game/ui/animation/EffectSlot.h"
#include "game/ui/animation/movies.h"

#include <climits>

namespace korvan {

// The puff in which something that was in force disappears, in front of all the parent's children.
inline void playVanish(EffectSlot& slot, const AssetToken& token, engine::Node& parent, engine::Point position)
{
    if (auto* puff = slot.play(parent, createEffect(token, Resources::QAV::Vanish), position, INT_MAX))
        puff->setScale(0.5f);
}

}
