/*
 * Keeps one container for each type, using the type as an index, and updates them all once per
 * frame through the agenda. The list of streams is shared by all containers, so the cap on files
 * holds across types. Sounds handed to fadeOut count against no container's limit and live in
 * fades until their time is up.
 */
#include "game/platform/sound/SoundCore.h"

namespace korvan {

namespace {

// Types not named here, such as the voices, get one sound at a time.
size_t limitOf(SoundCore::SoundContainerType type)
{
    switch (type) {
    case SoundCore::DEFAULT: return SoundContainer::UNLIMITED;
    case SoundCore::SPHERE: return 4;
    case SoundCore::BATTLE_ACTION:
    case SoundCore::GACHA_MOVIE: return 3;
    case SoundCore::BIKE_MOVE:
    case SoundCore::COLLABORATION_STAGE: return 2;
    default: return 1;
    }
}

}

SoundCore::SoundCore()
{
    // Runs in enum order up to TRANSFORMATION, so a type added after it needs this bound moved.
    // Containers are built in place in a deque, which keeps their addresses valid for the owner
    // pointers in streams.
    for (int type = DEFAULT; type <= TRANSFORMATION; ++type)
        containers.emplace_back(limitOf(SoundContainerType(type)), streams);
    agenda.everyFrame("update", [this](float seconds) { update(seconds); });
}

void SoundCore::playEffect(const std::string& path, SoundContainerType type, bool force)
{
    if (exists(type) && !path.empty())
        containers[type].playEffect(path, force);
}

void SoundCore::playEffect(engine::SoundPtr sound, SoundContainerType type)
{
    if (exists(type) && sound)
        containers[type].playEffect(std::move(sound));
}

void SoundCore::playBankEffect(const std::shared_ptr<const engine::AudioBank>& bank, std::string_view entry,
    SoundContainerType type, float semitones)
{
    if (!getContainerIsAvailable(type))
        return;
    if (engine::SoundPtr sound = engine::AudioSound::newBankSound(bank, entry)) {
        sound->setPitchShift(semitones);
        playEffect(std::move(sound), type);
    }
}

bool SoundCore::getContainerIsAvailable(SoundContainerType type) const
{
    return exists(type) && !containers[type].isOverLimit();
}

bool SoundCore::isPlaying(SoundContainerType type) const
{
    return exists(type) && containers[type].isPlaying();
}

void SoundCore::removeSoundContainer(SoundContainerType type)
{
    if (exists(type))
        containers[type].removeSoundContainer();
}

void SoundCore::setRemoveCompletionCallback(SoundContainerType type, std::function<void()> callback)
{
    if (exists(type))
        containers[type].removeCompletion = std::move(callback);
}

std::function<void()> SoundCore::getRemoveCompletionCallback(SoundContainerType type) const
{
    return exists(type) ? containers[type].removeCompletion : nullptr;
}

void SoundCore::fadeOut(ManagedSound sound, float seconds)
{
    fades.push_back({ std::move(sound), seconds });
}

void SoundCore::update(float seconds)
{
    for (SoundContainer& container : containers)
        container.update();

    for (Fade& fade : fades)
        fade.elapsed += seconds;
    // Expired fades go first, so a length of 0 never reaches the division. After 0.1 of 0.5
    // seconds the volume is 0.8.
    std::erase_if(fades, [](const Fade& fade) { return fade.elapsed >= fade.seconds; });
    for (const Fade& fade : fades)
        fade.sound.setVolume(1 - fade.elapsed / fade.seconds);
}

}
