#pragma once

#include "game/platform/Singleton.h"

#include <map>

namespace engine {
class AudioSound;
}

namespace korvan {

// Knows every playing sound with the volume that it should have, and silences or restores whole kinds when the
// player mutes them. Hold a sound in a ManagedSound and it is added and removed for you.
class SoundVolumeManager : public Singleton<SoundVolumeManager> {
public:
    enum SoundType { BGM = 1, SE = 2 };

    struct Entry {
        float volume;
        SoundType type;
    };

    // The sound's present volume becomes the one that it should have.
    void addSound(engine::AudioSound* sound, SoundType type);
    void removeSound(engine::AudioSound* sound) { sounds.erase(sound); }

    // A sound that was never added is left alone and has the volume 0.
    void setVolume(engine::AudioSound* sound, float volume);
    float getVolume(engine::AudioSound* sound) const;

    const std::map<engine::AudioSound*, Entry>& getSounds() const { return sounds; }

    void setSoundEnabled(bool music, bool effects);

    // Follows the player's mute settings, or silences everything.
    void updateSoundState(bool forceOff);
    void updateSoundStateWithPlayerCheck() { updateSoundState(false); }

private:
    void apply(engine::AudioSound* sound, const Entry& entry) const;

    bool bgmEnabled = true;
    bool seEnabled = true;
    std::map<engine::AudioSound*, Entry> sounds;
};

}
