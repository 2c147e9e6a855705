/*
 * Puts each sound under the volume manager before it starts and takes it out before it is deleted,
 * so the manager keeps no pointer to a dead sound.
 */
#include "game/platform/sound/ManagedSound.h"

namespace korvan {

ManagedSound ManagedSound::play(engine::SoundPtr sound, SoundVolumeManager::SoundType type)
{
    ManagedSound managed;
    if (sound) {
        SoundVolumeManager::getInstance()->addSound(sound.get(), type);
        sound->play();
        // Ownership moves by release because the two holders have different deleters.
        managed.sound.reset(sound.release());
    }
    return managed;
}

ManagedSound ManagedSound::loop(engine::SoundPtr sound)
{
    if (sound)
        sound->setLoopCount(engine::AudioSound::LOOP_FOREVER);
    return play(std::move(sound));
}

void ManagedSound::setVolume(float volume) const
{
    SoundVolumeManager::getInstance()->setVolume(sound.get(), volume);
}

void ManagedSound::Release::operator()(engine::AudioSound* sound) const
{
    SoundVolumeManager::getInstance()->removeSound(sound);
    delete sound;
}

}
