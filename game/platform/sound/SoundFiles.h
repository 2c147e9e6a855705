#pragma once

#include "engine/audio/AudioSound.h"
#include "game/assets/AssetToken.h"

// From an asset's name to its local path, and from a local path to a sound. Whatever is missing gives "" or null.
namespace korvan {

std::string resolveSound(const AssetToken& token, const std::string& name);

// What begins with "preload/" lies in the application package.
engine::PathType getPathTypeForPath(const std::string& path);

engine::SoundPtr openStream(const std::string& path);
std::shared_ptr<const engine::AudioBank> openBank(const std::string& path);

}
