#pragma once

#include "engine/audio/mixer/Playhead.h"
#include "engine/audio/mixer/SourcePool.h"

#include <atomic>

namespace engine {

// The audio thread's half of a sound. The engine thread writes `wishes` and reads the status; the audio thread makes
// an OpenAL source follow them. They share nothing but atomics, so neither ever waits for the other.
class Voice {
public:
    enum class Status { LOADING, READY, FAILED };

    static constexpr int NO_RUN = 0;

    struct Wishes {
        std::atomic<int> run = NO_RUN; // every `play` has a number of its own, so that an old end can't stop a new run
        int runsSoFar = 0;
        std::atomic<int> startFrame = 0;
        std::atomic<int> loopStart = 0;
        std::atomic<int> loopEnd = 0;
        std::atomic<int> repeats = 0;
        std::atomic<float> volume = 1;
        std::atomic<float> semitones = 0;
        std::atomic<float> speed = 1;
        std::atomic<bool> isPaused = false;
        std::atomic<bool> isAbandoned = false;
    };

    Voice(std::unique_ptr<Decoder> source, Status firstStatus)
        : decoder(std::move(source))
        , status(firstStatus)
    {
    }

    Status getStatus() const { return status; }
    bool hasFinished(int run) const { return finishedRun == run; }

    // On the audio thread: follows the wishes and tops up the source.
    void serve(bool isSuspended, SourcePool& pool);
    bool isSounding() const { return source && source->isPlaying(); }

    // On the audio thread, before the device goes: the next serving plays on with the source of another.
    void leaveDevice() { source.reset(); }

    // On the audio thread: gives back the source and the file.
    void close(SourcePool& pool);

    Wishes wishes;

private:
    bool open();
    void beginRun(int run, SourcePool& pool);
    void takeSource(SourcePool& pool);
    void endRun(SourcePool& pool);
    void followVolumeAndPitch();
    void refill();
    void queue(unsigned buffer);

    std::unique_ptr<Decoder> decoder;
    std::atomic<Status> status;
    std::atomic<int> finishedRun = NO_RUN;

    std::optional<Decoder::Format> format;
    int currentRun = NO_RUN;
    std::optional<Playhead> playhead; // only during a run
    std::unique_ptr<Source> source; // null while the run waits for one
};

}
