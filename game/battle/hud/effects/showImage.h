#pragma once

#include "engine/graphics/TextureCache.h"
#include "engine/graphics/nodes/Sprite.h"
#include "game/assets/assetPath.h"

namespace korvan {

// Gives a sprite another picture, by name or by enumerator. When that is missing it keeps its own.
void showImage(engine::Sprite& sprite, const AssetToken& token, const auto& name)
{
    const std::string path = assetPath(token, name);
    if (const auto texture = path.empty() ? nullptr : engine::TextureCache::getInstance().load(path))
        sprite.showWholeTexture(texture);
}

}
