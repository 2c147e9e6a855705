#pragma once

#include "game/assets/AutoAsset.h"
#include "game/base/Resources.h"
#include "game/platform/sound/SoundCore.h"

namespace korvan {

// Plays a sound effect that the token grants.
inline void playEffect(const AssetToken& token, Resources::Sound sound)
{
    SoundCore::getInstance()->playEffect(
        autoasset::AutoAsset::getInstance()->getAssetPath(token, Resources::getPath(sound)));
}

}
