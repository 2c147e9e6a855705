/*
 * Moves each effect from loading to toStart to playing, with update as the only step that starts
 * sounds or notices finished ones. Sounds read from files are also listed in the shared streams,
 * whose raw pointers must go whenever the sound does. That is why endings here pass through
 * removeSound, and through destroySound when the completion callback has to run.
 */
#include "game/platform/sound/SoundContainer.h"

#include "game/platform/sound/SoundFiles.h"

#include <algorithm>

namespace korvan {

// A completion callback may play or clear sounds, so no loop here holds an iterator across `destroySound`.
namespace {

using engine::AudioSound;

AudioSound* findSound(const auto& sounds, auto isWanted)
{
    const auto found = std::ranges::find_if(sounds, [&](const auto& sound) { return isWanted(*sound.get()); });
    return found == sounds.end() ? nullptr : found->get();
}

engine::SoundPtr takeAt(std::vector<engine::SoundPtr>& sounds, size_t index)
{
    engine::SoundPtr sound = std::move(sounds[index]);
    sounds.erase(sounds.begin() + index);
    return sound;
}

}

void SoundContainer::playEffect(engine::SoundPtr sound)
{
    // With a limit of 2, one sound loading and one waiting, a third that is ready is dropped
    // without the completion callback; removeSound then only clears its stream entry.
    if (sound->isFailed() || (sound->isReady() && isOverLimit()))
        removeSound(sound.get());
    else
        (sound->isReady() ? toStart : loading).push_back(std::move(sound));
}

void SoundContainer::playEffect(const std::string& path, bool force)
{
    if ((streams.size() >= MOST_STREAMS && !force) || isOverLimit())
        return;
    engine::SoundPtr sound = openStream(path);
    if (!sound)
        return;

    // Listed before playEffect, so that a refusal there can take the entry out again. With six
    // streams and force, this makes seven, and the oldest is ended.
    streams.push_back({ sound.get(), this });
    playEffect(std::move(sound));
    if (streams.size() > MOST_STREAMS)
        destroySound(streams.front().sound);
}

void SoundContainer::update()
{
    releaseFinished();
    collectLoaded();
    startWaiting();
}

void SoundContainer::removeSoundContainer()
{
    // Counted first: what a callback adds meanwhile is meant to be heard.
    for (size_t left = toStart.size(); left > 0 && !toStart.empty(); --left)
        destroySound(toStart.front().get());
    while (!playing.empty())
        destroySound(playing.front().get());
}

bool SoundContainer::isPlaying() const
{
    return findSound(playing, std::mem_fn(&AudioSound::isPlaying)) != nullptr;
}

void SoundContainer::releaseFinished()
{
    while (AudioSound* finished = findSound(playing, std::not_fn(&AudioSound::isPlaying)))
        destroySound(finished);
}

void SoundContainer::collectLoaded()
{
    while (AudioSound* failed = findSound(loading, std::mem_fn(&AudioSound::isFailed)))
        destroySound(failed);

    for (size_t index = 0; index < loading.size();) {
        // takeAt moves the next sound to this index, so index advances only when nothing is taken.
        if (loading[index]->isReady())
            playEffect(takeAt(loading, index));
        else
            ++index;
    }
}

void SoundContainer::startWaiting()
{
    for (size_t left = toStart.size(); left > 0 && !toStart.empty(); --left) {
        playing.push_back(ManagedSound::play(takeAt(toStart, 0)));
        if (limit != UNLIMITED && playing.size() > limit)
            destroySound(playing.front().get());
    }
}

void SoundContainer::destroySound(AudioSound* sound)
{
    // The oldest stream may belong to another container, and only its owner holds it.
    const auto stream = std::ranges::find(streams, sound, &Stream::sound);
    (stream == streams.end() ? this : stream->owner)->removeSound(sound);
    // Copied, so the callback may replace removeCompletion while it runs.
    if (const auto callback = removeCompletion)
        callback();
}

void SoundContainer::removeSound(AudioSound* sound)
{
    const auto holdsIt = [sound](const auto& holder) { return holder.get() == sound; };
    std::erase_if(streams, [sound](const Stream& stream) { return stream.sound == sound; });
    std::erase_if(loading, holdsIt);
    std::erase_if(toStart, holdsIt);
    std::erase_if(playing, holdsIt);
}

}
