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

}

void Voice::serve(bool isSuspended, SourcePool& pool)
{
    if (!open())
        return;
    if (const int run = wishes.run; run != currentRun)
        beginRun(run, pool);
    if (playhead && !source)
        takeSource(pool);
    if (!source)
        return;

    // Asked before the refill: a source that runs dry in between would otherwise replay what is still queued.
    const int state = source->ask(AL_SOURCE_STATE);
    refill();
    if (source->ask(AL_BUFFERS_QUEUED) == 0) {
        endRun(pool);
    } else if (!isSuspended && !wishes.isPaused && wishes.speed != 0) {
        followVolumeAndPitch();
        if (state != AL_PLAYING)
            alSourcePlay(source->id);
    } else if (state == AL_PLAYING) {
        if (source->fallSilent())
            alSourcePause(source->id);
    } else if (state == AL_STOPPED) {
        alSourceRewind(source->id); // or the fresh buffers would count as played
    }
}

void Voice::close(SourcePool& pool)
{
    endRun(pool);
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

void Voice::beginRun(int run, SourcePool& pool)
{
    endRun(pool);
    currentRun = run;
    if (run == NO_RUN)
        return;

    playhead.emplace(
        *decoder, *format, Playhead::Route{ wishes.startFrame, wishes.loopStart, wishes.loopEnd, wishes.repeats });
}

// Without one, as while the device is gone, music waits. Anything else would come too late, so it is over.
void Voice::takeSource(SourcePool& pool)
{
    source = pool.take();
    if (source)
        std::ranges::for_each(source->buffers, [this](unsigned buffer) { queue(buffer); });
    else if (wishes.repeats >= 0)
        endRun(pool);
}

void Voice::endRun(SourcePool& pool)
{
    if (!playhead)
        return;
    if (source)
        pool.giveBack(std::move(source));
    playhead.reset();
    finishedRun = currentRun;
}

void Voice::followVolumeAndPitch()
{
    const float rate = wishes.speed * std::exp2(wishes.semitones / SEMITONES_PER_OCTAVE);
    alSourcef(source->id, AL_PITCH, std::isnan(rate) ? 1 : std::clamp(rate, SLOWEST, FASTEST));
    source->setVolume(std::max(0.f, wishes.volume.load()));
}

void Voice::refill()
{
    for (int played = source->ask(AL_BUFFERS_PROCESSED); played > 0; --played) {
        ALuint buffer = 0;
        alSourceUnqueueBuffers(source->id, 1, &buffer);
        queue(buffer);
    }
}

void Voice::queue(unsigned buffer)
{
    std::array<int16_t, FRAMES_PER_BUFFER * 2> samples;
    const size_t count = playhead->read(std::span(samples).first(FRAMES_PER_BUFFER * format->channels));
    if (count == 0)
        return;
    alBufferData(buffer, format->channels == 1 ? AL_FORMAT_MONO16 : AL_FORMAT_STEREO16, samples.data(),
        static_cast<ALsizei>(count * sizeof(int16_t)), format->sampleRate);
    alSourceQueueBuffers(source->id, 1, &buffer);
}

}
