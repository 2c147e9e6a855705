#pragma once

#include "engine/graphics/nodes/Sprite.h"
#include "game/ui/animation/loadTexture.h"

namespace korvan {

// Gives a sprite another picture, by name or by enumerator. When that is missing it keeps its own.
void showImage(engine::Sprite& sprite, const AssetToken& token, const auto& name)
{
    if (const auto texture = loadTexture(token, name))
        sprite.showWholeTexture(texture);
}

}
