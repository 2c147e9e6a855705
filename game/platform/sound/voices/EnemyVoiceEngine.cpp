/*
 * Plays the voice line of an enemy's skill in a container of its own. UnitVoiceEngine is asked
 * before each line, so disabling unit voices for a quest silences enemies too.
 */
#include "game/platform/sound/voices/EnemyVoiceEngine.h"

#include "game/platform/sound/SoundCore.h"
#include "game/platform/sound/SoundFiles.h"
#include "game/platform/sound/voices/UnitVoiceEngine.h"

namespace korvan {

bool EnemyVoiceEngine::canSayEnemyVoice() const
{
    return UnitVoiceEngine::getInstance()->isUnitVoiceEnabled();
}

void EnemyVoiceEngine::say(const AssetToken& token, const rows::EnemySkill& skill) const
{
    if (canSayEnemyVoice())
        SoundCore::getInstance()->playEffect(resolveSound(token, skill.enemy_voice_path()), SoundCore::ENEMY_VOICE);
}

}
