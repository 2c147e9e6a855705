#include "engine/audio/mixer/Voice.h"

#include <AL/al.h>

#include <algorithm>
#include <cmath>

namespace engine {

namespace {

constexpr size_t FRAMES_PER_BUFFER = 4096; // four of them last a third of a second at the usual rate
constexpr float SEMITONES_PER_OCTAVE = 12;
constexpr float SLOWEST = 1 / 16.f;
constexpr float FASTEST = 8;

int ask(ALuint source, ALenum property)
{
    ALint value = 0;
    alGetSourcei(source, property, &value);
    return value;
}

}

void Voice::serve(bool isSuspended)
{
    if (!open())
        return;
    if (const int run = wishes.run; run != currentRun)
        beginRun(run);
    if (!playhead)
        return;

    followVolumeAndPitch();
    // Asked before the refill: a source that runs dry in between would otherwise replay what is still queued.
    const int state = ask(source, AL_SOURCE_STATE);
    const bool shouldSound = !isSuspended && !wishes.isPaused && wishes.speed != 0;
    refill();
    if (ask(source, AL_BUFFERS_QUEUED) == 0)
        endRun();
    else if (shouldSound && state != AL_PLAYING)
        alSourcePlay(source);
    else if (!shouldSound && state == AL_PLAYING)
        alSourcePause(source);
    else if (state == AL_STOPPED)
        alSourceRewind(source); // or the fresh buffers would count as played
}

void Voice::close()
{
    endRun();
    decoder.reset();
}

bool Voice::open()
{
    if (!format && status != Status::FAILED) {
        format = decoder->open();
        status = format ? Status::READY : Status::FAILED;
    }
    return format.has_value();
}

void Voice::beginRun(int run)
{
    endRun();
    currentRun = run;
    if (run == NO_RUN)
        return;

    alGenSources(1, &source);
    if (source == 0) { // every source of the device is taken: this sound is over before it began
        finishedRun = run;
        return;
    }
    playhead.emplace(
        *decoder, *format, Playhead::Route{ wishes.startFrame, wishes.loopStart, wishes.loopEnd, wishes.repeats });
    alGenBuffers(buffers.size(), buffers.data());
    for (ALuint buffer : buffers)
        queue(buffer);
}

void Voice::endRun()
{
    if (!playhead)
        return;
    alDeleteSources(1, &source);
    alDeleteBuffers(buffers.size(), buffers.data());
    source = 0;
    playhead.reset();
    finishedRun = currentRun;
}

void Voice::followVolumeAndPitch()
{
    const float rate = wishes.speed * std::exp2(wishes.semitones / SEMITONES_PER_OCTAVE);
    alSourcef(source, AL_PITCH, std::isnan(rate) ? 1 : std::clamp(rate, SLOWEST, FASTEST));
    alSourcef(source, AL_GAIN, std::max(0.f, wishes.volume.load()));
}

void Voice::refill()
{
    for (int played = ask(source, AL_BUFFERS_PROCESSED); played > 0; --played) {
        ALuint buffer = 0;
        alSourceUnqueueBuffers(source, 1, &buffer);
        queue(buffer);
    }
}

void Voice::queue(ALuint buffer)
{
    std::array<int16_t, FRAMES_PER_BUFFER * 2> samples;
    const size_t count = playhead->read(std::span(samples).first(FRAMES_PER_BUFFER * format->channels));
    if (count == 0)
        return;
    alBufferData(buffer, format->channels == 1 ? AL_FORMAT_MONO16 : AL_FORMAT_STEREO16, samples.data(),
        static_cast<ALsizei>(count * sizeof(int16_t)), format->sampleRate);
    alSourceQueueBuffers(source, 1, &buffer);
}

}
