#pragma once

#include "engine/audio/AudioSound.h"
#include "game/platform/sound/SoundVolumeManager.h"

namespace korvan {

// Owns a playing sound and keeps it under the player's mute settings. Letting go of it ends the sound.
class ManagedSound {
public:
    ManagedSound() = default;

    // Both start the sound. A null sound gives an empty holder.
    static ManagedSound play(engine::SoundPtr sound, SoundVolumeManager::SoundType type = SoundVolumeManager::SE);
    static ManagedSound loop(engine::SoundPtr sound);

    // The volume that it has whenever its kind isn't muted. An empty holder ignores it.
    void setVolume(float volume) const;

    explicit operator bool() const { return sound != nullptr; }
    engine::AudioSound* operator->() const { return sound.get(); }
    engine::AudioSound* get() const { return sound.get(); }

private:
    struct Release {
        void operator()(engine::AudioSound* sound) const;
    };

    std::unique_ptr<engine::AudioSound, Release> sound;
};

}
