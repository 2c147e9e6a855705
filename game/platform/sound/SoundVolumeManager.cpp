/*
 * Keeps the wished volume of each added sound apart from the one it plays at, so that muting loses
 * nothing. Changes to one sound or to the two switches end in apply, which sends the sound either
 * its stored volume or 0.
 */
#include "game/platform/sound/SoundVolumeManager.h"

#include "engine/audio/AudioSound.h"
#include "game/platform/sound/SoundBridge.h"
#include "game/userdata/settings/UserSettings.h"

namespace korvan {

void SoundVolumeManager::addSound(engine::AudioSound* sound, SoundType type)
{
    // The sound's volume is read and stored before apply can turn it to 0.
    apply(sound, sounds[sound] = { sound->getVolume(), type });
}

void SoundVolumeManager::setVolume(engine::AudioSound* sound, float volume)
{
    const auto found = sounds.find(sound);
    if (found == sounds.end())
        return;
    // Stored even while the kind is muted, so the new volume is heard once the kind is enabled
    // again.
    found->second.volume = volume;
    apply(sound, found->second);
}

float SoundVolumeManager::getVolume(engine::AudioSound* sound) const
{
    const auto found = sounds.find(sound);
    return found == sounds.end() ? 0 : found->second.volume;
}

void SoundVolumeManager::setSoundEnabled(bool music, bool effects)
{
    if (music == bgmEnabled && effects == seEnabled)
        return;
    bgmEnabled = music;
    seEnabled = effects;
    for (const auto& [sound, entry] : sounds)
        apply(sound, entry);
}

void SoundVolumeManager::updateSoundState(bool forceOff)
{
    // Other audio silences the music but leaves the effects alone.
    setSoundEnabled(!forceOff && !SoundBridge::isOtherAudioPlaying() && !UserSettings::isMuteBgm(),
        !forceOff && !UserSettings::isMuteSe());
}

void SoundVolumeManager::apply(engine::AudioSound* sound, const Entry& entry) const
{
    const bool isAudible = entry.type == BGM ? bgmEnabled : seEnabled;
    sound->setVolume(isAudible ? entry.volume : 0);
}

}
