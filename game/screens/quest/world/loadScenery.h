#pragma once

#include "engine/graphics/nodes/Sprite.h"
#include "game/assets/AssetFileUtils.h"

namespace korvan {

// The picture behind a chapter, which the tables name as a sheet of one frame or as a plain picture. Never null.
inline engine::Ref<engine::Sprite> loadScenery(const AssetToken& token, const std::string& path)
{
    return path.ends_with(AssetFileUtils::SHEET_ENDING) ? AssetFileUtils::getBackgroundSprite(token, path)
                                                        : AssetFileUtils::getSprite(token, path);
}

}
