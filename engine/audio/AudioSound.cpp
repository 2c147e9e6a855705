/*
 * Creates sounds and turns their owner's calls into wishes on a `Voice`, which the sound shares
 * with the mixer. The setters write to `wishes`; news comes back through the voice's status and
 * `hasFinished`. What belongs to a single run is gathered in `nextRun` and copied over by `play`.
 */
#include "engine/audio/AudioSound.h"

#include "engine/audio/mixer/ClipDecoder.h"
#include "engine/audio/mixer/Mixer.h"
#include "engine/audio/mixer/VorbisDecoder.h"
#include "engine/files/UnusableFiles.h"

#include <filesystem>

namespace engine {

namespace {

SoundPtr newSound(std::string name, std::unique_ptr<Decoder> decoder, Voice::Status status)
{
    auto voice = std::make_shared<Voice>(std::move(decoder), status);
    // There has to be a mixer by now; both callers check for it first.
    Mixer::current()->add(voice);
    return std::make_unique<AudioSound>(std::move(name), std::move(voice));
}

}

SoundPtr AudioSound::newBankSound(const std::shared_ptr<const AudioBank>& bank, std::string_view entry)
{
    const AudioBank::Clip* clip = bank ? bank->find(entry) : nullptr;
    if (!clip || !Mixer::current())
        return nullptr;
    // This pointer shares ownership of the bank but points at the clip, so the samples stay alive
    // with the decoder and need no copy.
    auto decoder = std::make_unique<ClipDecoder>(std::shared_ptr<const AudioBank::Clip>(bank, clip));
    return newSound(std::string(entry), std::move(decoder), Voice::Status::READY);
}

SoundPtr AudioSound::newStreamSound(const std::string& path, PathType type)
{
    if (!Mixer::current() || path.empty())
        return nullptr;

    const std::string file = locate(path, type);
    // An error from the file system also counts as a missing file.
    if (std::error_code ignored; !std::filesystem::is_regular_file(file, ignored)) {
        files::reportUnusable("sound", path);
        return nullptr;
    }
    return newSound(path, std::make_unique<VorbisDecoder>(file), Voice::Status::LOADING);
}

AudioSound::AudioSound(std::string soundName, std::shared_ptr<Voice> itsVoice)
    : name(std::move(soundName))
    , voice(std::move(itsVoice))
{
}

AudioSound::~AudioSound()
{
    // The mixer still holds the voice, so it is only marked here; the mixer closes and drops it
    // the next time it serves its voices.
    voice->wishes.isAbandoned = true;
}

bool AudioSound::isReady() const
{
    return voice->getStatus() == Voice::Status::READY;
}

bool AudioSound::isFailed() const
{
    return voice->getStatus() == Voice::Status::FAILED;
}

void AudioSound::play()
{
    voice->wishes.startFrame = nextRun.startFrame;
    voice->wishes.loopStart = nextRun.loopStart;
    voice->wishes.loopEnd = nextRun.loopEnd;
    voice->wishes.repeats = nextRun.repeats;
    // Comes after the settings that belong to this run. A fresh number sets it apart from earlier
    // runs, so `isPlaying` does not mistake the end of an old run for the end of this one.
    voice->wishes.run = ++voice->wishes.runsSoFar;
}

void AudioSound::stop()
{
    // `runsSoFar` is left alone, so the next `play` still gets a number of its own.
    voice->wishes.run = Voice::NO_RUN;
}

bool AudioSound::isPlaying() const
{
    const int run = voice->wishes.run;
    return isReady() && run != Voice::NO_RUN && !voice->hasFinished(run);
}

void AudioSound::setPaused(bool paused)
{
    voice->wishes.isPaused = paused;
}

bool AudioSound::isPaused() const
{
    return voice->wishes.isPaused;
}

void AudioSound::setPlayPosition(int frame)
{
    nextRun.startFrame = frame;
}

void AudioSound::setLoop(int startFrame, int endFrame)
{
    nextRun.loopStart = startFrame;
    nextRun.loopEnd = endFrame;
}

void AudioSound::setLoopCount(int repeats)
{
    nextRun.repeats = repeats;
}

void AudioSound::setVolume(float volume)
{
    voice->wishes.volume = volume;
}

float AudioSound::getVolume() const
{
    return voice->wishes.volume;
}

void AudioSound::setPitchShift(float semitones)
{
    voice->wishes.semitones = semitones;
}

float AudioSound::getPitchShift() const
{
    return voice->wishes.semitones;
}

void AudioSound::setSpeed(float speed)
{
    voice->wishes.speed = speed;
}

float AudioSound::getSpeed() const
{
    return voice->wishes.speed;
}

}
