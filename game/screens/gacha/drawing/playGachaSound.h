#pragma once

#include "game/assets/assetPath.h"
#include "game/platform/sound/SoundCore.h"

namespace korvan {

// The sounds of the show are few at a time, and leave those of the menus alone.
inline void playGachaSound(const AssetToken& token, Resources::Sound sound)
{
    SoundCore::getInstance()->playEffect(assetPath(token, sound), SoundCore::GACHA_MOVIE);
}

}
