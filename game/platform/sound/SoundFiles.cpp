/*
 * Turns asset names into local paths through AutoAsset, and local paths into streams or banks,
 * choosing between package and file system by the path's prefix.
 */
#include "game/platform/sound/SoundFiles.h"

#include "game/assets/AutoAsset.h"

namespace korvan {

std::string resolveSound(const AssetToken& token, const std::string& name)
{
    return autoasset::AutoAsset::getInstance()->getAssetPath(token, name);
}

engine::PathType getPathTypeForPath(const std::string& path)
{
    return path.starts_with("preload/") ? engine::PathType::PACKAGE : engine::PathType::FILE_SYSTEM;
}

engine::SoundPtr openStream(const std::string& path)
{
    return engine::AudioSound::newStreamSound(path, getPathTypeForPath(path));
}

std::shared_ptr<const engine::AudioBank> openBank(const std::string& path)
{
    // An empty path gives a null bank without reaching the engine.
    return path.empty() ? nullptr : engine::AudioBank::newBank(path, getPathTypeForPath(path));
}

}
