/*
 * Lists the occasions on which a unit speaks and plays their voices in turn. setProfileVoice makes
 * one row and one voicesByRow entry for each occasion that has voices, in the same order, and the
 * row's tap handler finds its voices by that shared index.
 */
#include "game/screens/units/book/UnitProfileVoiceLayer.h"

#include "game/base/StringResource.h"
#include "game/base/callIfSet.h"
#include "game/master/profiles/ProfileVoiceMaster.h"
#include "game/platform/sound/SoundCore.h"
#include "game/platform/sound/voices/ProfileVoiceEngine.h"

namespace korvan {

namespace {

constexpr struct {
    const char* titleKey;
    std::vector<std::string> (ProfileVoiceMaster::*getVoices)() const;
} OCCASIONS[] = {
    { "profile_profile_voice.1", &ProfileVoiceMaster::getBattleVoices },
    { "profile_profile_voice.2", &ProfileVoiceMaster::getSkillExecutionVoices },
    { "profile_profile_voice.3", &ProfileVoiceMaster::getEnemyAppearanceVoices },
    { "profile_profile_voice.4", &ProfileVoiceMaster::getLaboratoryVoices },
    { "profile_profile_voice.5", &ProfileVoiceMaster::getCommentVoices },
    { "profile_profile_voice.6", &ProfileVoiceMaster::getPassionVoices },
};

}

void UnitProfileVoiceLayer::getRequiredContentAssets(
    AssetNames& files, const std::shared_ptr<ProfileVoiceMaster>& voices)
{
    ProfileVoiceEngine::getRequiredContentAssets(files, voices);
}

void UnitProfileVoiceLayer::setProfileVoice(const std::shared_ptr<ProfileVoiceMaster>& master, FastScrollView* scroll,
    Callback onTapped, Unit2::GAINED_PROFILE_STATUS status)
{
    const bool isGained = status == Unit2::GAINED;
    std::vector<Entry> rows;
    for (const auto& [titleKey, getVoices] : OCCASIONS) {
        Voices voices{ (*master.*getVoices)() };
        // Skipped before either list grows, so the indices stay in step and say never gets an
        // empty list.
        if (voices.names.empty())
            continue;
        // The size before the push is the index that this occasion is about to get. If the first
        // occasion is empty, the second gets 0. An index stays valid when the vector grows, where
        // a reference might not.
        const auto onTap = [this, isGained, onTapped, row = voicesByRow.size()] {
            if (isGained)
                say(voicesByRow[row]);
            callIfSet(onTapped);
        };
        rows.push_back({ .message = tableText(titleKey), .hasVoice = true, .isUnlocked = isGained, .onTap = onTap });
        voicesByRow.push_back(std::move(voices));
    }
    showIn(scroll, std::move(rows));
}

void UnitProfileVoiceLayer::say(Voices& voices)
{
    constexpr bool LOWERS_MUSIC = true;
    // A line from the home that still sounds would bring the music back.
    SoundCore::getInstance()->setRemoveCompletionCallback(SoundCore::PROFILE_VOICE, nullptr);
    ProfileVoiceEngine::getInstance()->say(token, voices.names[voices.next], LOWERS_MUSIC);
    // Goes round: with three voices, next runs 0, 1, 2, 0.
    voices.next = (voices.next + 1) % voices.names.size();
}

}
