#pragma once

#include "engine/audio/AudioEngine.h"
#include "engine/audio/mixer/Voice.h"

#include <condition_variable>
#include <mutex>
#include <thread>

namespace engine {

// The open OpenAL device with its voices, and the thread that keeps them fed. The silent output has no thread: it is
// a loopback device that mixes when it is told that time has passed. It stays open for the rest of the process.
class Mixer {
public:
    // False when that output can't be opened.
    static bool open(AudioEngine::Output output);
    static Mixer* current();

    void add(std::shared_ptr<Voice> voice);
    void update(float seconds);
    void setSuspended(bool suspended);

    void startRecording() { recording.emplace(); }
    std::vector<float> takeRecording();

private:
    struct Device;

    Mixer(std::unique_ptr<Device> device, AudioEngine::Output output);

    void feedForever();
    void wakeFeeder();
    void replaceLostDevice();
    void serveVoices();
    bool isResting() const;
    void mixSilently(float seconds);

    std::unique_ptr<Device> device; // the feeder's own, like the next three
    std::chrono::steady_clock::time_point nextReplacement;
    std::vector<std::shared_ptr<Voice>> voices;
    SourcePool sources;
    std::atomic<bool> isSuspended = false;

    std::mutex mutex; // never held while decoding; guards the next two
    std::vector<std::shared_ptr<Voice>> newcomers;
    bool hasNews = false;
    std::condition_variable news;
    std::thread feeder;

    double framesOwed = 0;
    std::optional<std::vector<float>> recording;
};

}
