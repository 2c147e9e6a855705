/*
 * Keeps the voices supplied and plays them on an OpenAL device, with a feeder thread for the
 * speakers or within `update` for the silent output. New voices wait in `newcomers` under the
 * mutex until `serveVoices` moves them to `voices`, which is then worked on without the lock.
 * Between rounds the feeder sleeps for a short interval, or, when nothing is left to do, until
 * `wakeFeeder` sets `hasNews`.
 */
#include "engine/audio/mixer/Mixer.h"

#define AL_ALEXT_PROTOTYPES
#include <AL/alext.h>

#include <algorithm>
#include <utility>

namespace engine {

namespace {

constexpr std::chrono::milliseconds FEEDING_INTERVAL(10);
constexpr std::chrono::seconds REPLACEMENT_INTERVAL(1);
constexpr int FRAMES_PER_SLICE = 1024; // of the silent output: short enough that no voice runs dry within one

// As loud as a pair of loudspeakers; in mono all would sound louder. Without the limiter a recording shows what would
// clip.
constexpr ALCint SILENT_FORMAT[] = { ALC_FORMAT_CHANNELS_SOFT, ALC_STEREO_SOFT, ALC_FORMAT_TYPE_SOFT, ALC_FLOAT_SOFT,
    ALC_FREQUENCY, AudioEngine::RECORDING_RATE, ALC_OUTPUT_LIMITER_SOFT, ALC_FALSE, 0 };

Mixer* openMixer = nullptr;

}

struct Mixer::Device {
    explicit Device(bool isSilent)
        : handle(isSilent ? alcLoopbackOpenDeviceSOFT(nullptr) : alcOpenDevice(nullptr))
        , context(handle ? alcCreateContext(handle, isSilent ? SILENT_FORMAT : nullptr) : nullptr)
    {
        alcMakeContextCurrent(context);
    }

    ~Device()
    {
        // A context must no longer be current when it is destroyed, and has to be gone before its
        // device is closed.
        alcMakeContextCurrent(nullptr);
        if (context)
            alcDestroyContext(context);
        if (handle)
            alcCloseDevice(handle);
    }

    bool isConnected() const
    {
        // Stays false without a context, so a replacement that could not be opened counts as lost
        // and is tried again.
        ALCint isConnected = ALC_FALSE;
        if (context)
            alcGetIntegerv(handle, ALC_CONNECTED, 1, &isConnected);
        return isConnected;
    }

    void setMixing(bool mixes)
    {
        if (handle)
            (mixes ? alcDeviceResumeSOFT : alcDevicePauseSOFT)(handle);
    }

    // Declared before `context`, which is created from it.
    ALCdevice* handle;
    ALCcontext* context;
};

bool Mixer::open(AudioEngine::Output output)
{
    auto device = std::make_unique<Device>(output == AudioEngine::Output::SILENT);
    if (!device->context)
        return false;

    openMixer = new Mixer(std::move(device), output);
    return true;
}

Mixer* Mixer::current()
{
    return openMixer;
}

Mixer::Mixer(std::unique_ptr<Device> openDevice, AudioEngine::Output output)
    : device(std::move(openDevice))
{
    if (output == AudioEngine::Output::SPEAKERS)
        feeder = std::thread(&Mixer::feedForever, this);
}

void Mixer::add(std::shared_ptr<Voice> voice)
{
    std::lock_guard lock(mutex);
    // The feeder is not woken here; the next `update` does that.
    newcomers.push_back(std::move(voice));
}

void Mixer::update(float seconds)
{
    if (feeder.joinable())
        wakeFeeder();
    else
        mixSilently(seconds);
}

void Mixer::setSuspended(bool suspended)
{
    isSuspended = suspended;
    // A resting feeder has no time limit on its sleep and would not notice the change by itself.
    wakeFeeder();
}

std::vector<float> Mixer::takeRecording()
{
    // Taking the recording also ends it, as the empty optional stops `mixSilently` from
    // collecting.
    return std::exchange(recording, std::nullopt).value_or(std::vector<float>());
}

void Mixer::feedForever()
{
    std::unique_lock lock(mutex);
    while (true) {
        // Cleared before the work and under the lock, so news that arrives during the round is
        // still there for the wait below and starts another round at once.
        hasNews = false;
        lock.unlock();
        replaceLostDevice();
        serveVoices();
        device->setMixing(!isSuspended || !isResting()); // in the background it would go on mixing silence
        lock.lock();

        const auto isWoken = [this] { return hasNews; };
        if (isResting())
            news.wait(lock, isWoken);
        else
            news.wait_for(lock, FEEDING_INTERVAL, isWoken);
    }
}

// Headphones were pulled out, or the system's sound server has begun anew.
void Mixer::replaceLostDevice()
{
    const auto now = std::chrono::steady_clock::now();
    if (device->isConnected() || now < nextReplacement)
        return;

    // Noted before the attempt, so a machine left without a device is asked only once a second.
    nextReplacement = now + REPLACEMENT_INTERVAL;
    // The voices leave and the pool is emptied while the old device still exists, because OpenAL
    // sources belong to its context. The old device is closed before the new one opens.
    std::ranges::for_each(voices, &Voice::leaveDevice);
    sources = SourcePool();
    device.reset();
    device = std::make_unique<Device>(false);
}

void Mixer::wakeFeeder()
{
    std::unique_lock lock(mutex);
    hasNews = true;
    // Unlocked first, so that the woken feeder does not run straight into a held mutex.
    lock.unlock();
    news.notify_one();
}

void Mixer::serveVoices()
{
    std::unique_lock lock(mutex);
    std::ranges::move(newcomers, std::back_inserter(voices));
    newcomers.clear();
    lock.unlock();

    // Works without the lock, so a slow voice does not hold up `add` or `wakeFeeder`.
    std::erase_if(voices, [this](const auto& voice) {
        const bool isAbandoned = voice->wishes.isAbandoned;
        if (isAbandoned)
            voice->close(sources);
        else
            voice->serve(isSuspended, sources);
        return isAbandoned;
    });
    sources.freeSilentOnes();
}

// Nothing will change until somebody wakes the feeder.
bool Mixer::isResting() const
{
    const bool isQuiet = isSuspended ? std::ranges::none_of(voices, &Voice::isSounding) : voices.empty();
    return isQuiet && sources.isResting();
}

void Mixer::mixSilently(float seconds)
{
    serveVoices();
    // Fractions of a frame carry over to the next call. For 0.1 seconds about 4410 frames are
    // owed, which makes four slices of 1024 and one of 314.
    framesOwed += double(seconds) * AudioEngine::RECORDING_RATE;
    while (framesOwed >= 1) {
        std::array<float, FRAMES_PER_SLICE * 2> slice;
        const int frames = static_cast<int>(std::min<double>(framesOwed, FRAMES_PER_SLICE));
        alcRenderSamplesSOFT(device->handle, slice.data(), frames);
        framesOwed -= frames;
        for (int frame = 0; recording && frame < frames; ++frame)
            recording->push_back(slice[frame * 2]); // the left one
        // Serves the voices again after each slice, so they can refill before the next one is
        // rendered.
        serveVoices();
    }
}

}
