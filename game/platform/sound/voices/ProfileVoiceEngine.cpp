/*
 * Plays profile lines, silences the music for them on request, and collects their asset names. The
 * flag isBgmOn remembers whether a line has muted the music, so several lines in a row cause one
 * fade out and one fade in.
 */
#include "game/platform/sound/voices/ProfileVoiceEngine.h"

#include "game/master/profiles/ProfileVoiceMaster.h"
#include "game/platform/sound/BgmEngine.h"
#include "game/platform/sound/SoundCore.h"
#include "game/platform/sound/SoundFiles.h"

#include <utility>

namespace korvan {

void ProfileVoiceEngine::say(const AssetToken& token, const std::string& name, bool muteBgm)
{
    // Without muteBgm the flag isn't touched; with it, only the first line finds true and mutes.
    if (muteBgm && std::exchange(isBgmOn, false))
        BgmEngine::getInstance()->mute(BGM_FADE_OUT_DURATION);
    SoundCore::getInstance()->playEffect(resolveSound(token, name), SoundCore::PROFILE_VOICE);
}

void ProfileVoiceEngine::offMuteBgm()
{
    // Does nothing unless a line has muted the music before.
    if (!std::exchange(isBgmOn, true))
        BgmEngine::getInstance()->play(BGM_FADE_IN_DURATION);
}

void ProfileVoiceEngine::getRequiredContentAssets(AssetNames& names, const std::shared_ptr<ProfileVoiceMaster>& voices)
{
    if (!voices)
        return;
    getRequiredContentAssetsAtHome(names, voices);
    addLines(names,
        { voices->getBattleVoices(), voices->getSkillExecutionVoices(), voices->getEnemyAppearanceVoices(),
            voices->getLaboratoryVoices() });
}

void ProfileVoiceEngine::getRequiredContentAssetsAtHome(
    AssetNames& names, const std::shared_ptr<ProfileVoiceMaster>& voices)
{
    if (voices)
        addLines(names, { voices->getCommentVoices(), voices->getPassionVoices() });
}

}
