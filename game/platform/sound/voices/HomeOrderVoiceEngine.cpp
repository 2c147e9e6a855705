/*
 * Resolves a line's name and plays it in HOME_ORDER_VOICE, without asking UnitVoiceEngine whether
 * voices are enabled.
 */
#include "game/platform/sound/voices/HomeOrderVoiceEngine.h"

#include "game/platform/sound/SoundCore.h"
#include "game/platform/sound/SoundFiles.h"

namespace korvan {

void HomeOrderVoiceEngine::say(const AssetToken& token, const std::string& name) const
{
    SoundCore::getInstance()->playEffect(resolveSound(token, name), SoundCore::HOME_ORDER_VOICE);
}

}
