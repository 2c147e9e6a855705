/*
 * Plays units' lines in UNIT_VOICE while unitVoiceEnabled is set, and collects their asset names.
 * The flag is a copy of the player's setting, so a change of the setting counts only after the
 * next enableUnitVoice.
 */
#include "game/platform/sound/voices/UnitVoiceEngine.h"

#include "game/master/owned/Unit2.h"
#include "game/master/profiles/UnitVoiceMaster.h"
#include "game/master/units/UnitMaster.h"
#include "game/platform/sound/SoundCore.h"
#include "game/platform/sound/SoundFiles.h"
#include "game/userdata/settings/UserSettings.h"

namespace korvan {

void UnitVoiceEngine::say(const std::string& path) const
{
    if (unitVoiceEnabled)
        SoundCore::getInstance()->playEffect(path, SoundCore::UNIT_VOICE);
}

void UnitVoiceEngine::sayRandomly(const AssetToken& token, const VoiceLines& lines) const
{
    // The line is drawn and resolved even when voices are off; say alone checks the flag.
    say(resolveSound(token, pickLine(lines)));
}

void UnitVoiceEngine::enableUnitVoice()
{
    // Copies the setting instead of storing true, so ending a quest's silence can't override the
    // player's choice.
    unitVoiceEnabled = UserSettings::isUnitVoiceEnabled();
}

void UnitVoiceEngine::getRequiredContentAssets(AssetNames& names, const std::shared_ptr<Unit2>& unit)
{
    // A null unit or one without a master adds nothing.
    if (const auto master = unit ? unit->getUnitMaster() : nullptr)
        getRequiredContentAssets(names, master->getUnitVoiceMaster());
}

void UnitVoiceEngine::getRequiredContentAssets(AssetNames& names, const std::shared_ptr<UnitVoiceMaster>& voices)
{
    if (!voices)
        return;
    addLines(names,
        { voices->getNormalAttacks(), voices->getDamages(), voices->getSkillExecutions(), voices->getEnemyAppearances(),
            voices->getGachaAcquirements(), voices->getDeckParticipations(), voices->getLevelUp(),
            voices->getMaxLevelAchievements(), voices->getMaxSkillLevelAchievements(), voices->getFinishEvolutions() });
}

}
