#pragma once

#include "engine/audio/AudioBank.h"

namespace engine {

class AudioSound;
class Voice;

// A sound has one owner; letting go of it stops and destroys it.
using SoundPtr = std::unique_ptr<AudioSound>;

// One playable sound. Every call only leaves a note for the audio thread, so none of them waits or decodes.
class AudioSound {
public:
    static constexpr int LOOP_FOREVER = -1;

    // Ready at once. Null when the bank is null or has no such entry.
    static SoundPtr newBankSound(const std::shared_ptr<const AudioBank>& bank, std::string_view entry);

    // An Ogg Vorbis file, read while it plays. Null when there is no such file; otherwise it becomes ready a moment
    // later, or failed when the file is damaged.
    static SoundPtr newStreamSound(const std::string& path, PathType type);

    AudioSound(std::string name, std::shared_ptr<Voice> voice);
    AudioSound(const AudioSound&) = delete;
    ~AudioSound();

    // The path of a stream, the entry of a bank sound.
    const std::string& getName() const { return name; }

    bool isReady() const;
    bool isFailed() const;

    // Starts from the play position, as soon as the sound is ready.
    void play();
    void stop();

    // True from a ready sound's start to its end, also while it is paused or the engine is suspended.
    bool isPlaying() const;

    void setPaused(bool paused);
    bool isPaused() const;

    // These three count from the next `play`. A loop's end frame of 0 means the sound's end. One beyond it was measured
    // on another recording, so then the whole sound repeats.
    void setPlayPosition(int frame);
    void setLoop(int startFrame, int endFrame);
    void setLoopCount(int repeats);

    void setVolume(float volume);
    float getVolume() const;

    // Both work like a tape: higher is also faster, and at speed 0 it stands still.
    void setPitchShift(float semitones);
    float getPitchShift() const;
    void setSpeed(float speed);
    float getSpeed() const;

private:
    struct Run {
        int startFrame = 0;
        int loopStart = 0;
        int loopEnd = 0;
        int repeats = 0;
    };

    Run nextRun;
    std::string name;
    std::shared_ptr<Voice> voice;
};

}
