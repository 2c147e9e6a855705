#pragma once

#include "engine/graphics/TextureCache.h"
#include "game/assets/assetPath.h"

namespace korvan {

// By an asset name or a Resources::Image. Null when the token doesn't grant the file, or it is damaged.
engine::Ref<engine::Texture> loadTexture(const AssetToken& token, const auto& name)
{
    const std::string path = assetPath(token, name);
    return path.empty() ? nullptr : engine::TextureCache::getInstance().load(path);
}

}
