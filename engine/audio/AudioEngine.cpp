/*
 * Passes calls on to the mixer that is open at the moment; while there is none they do nothing,
 * and a recording comes back empty.
 */
#include "engine/audio/AudioEngine.h"

#include "engine/audio/mixer/Mixer.h"
#include "engine/base/Log.h"

namespace engine {

void AudioEngine::start(Output output)
{
    if (isStarted() || Mixer::open(output))
        return;
    // Only a request for speakers falls back. If the silent output fails too, there is no warning
    // and `isStarted` stays false.
    if (output == Output::SPEAKERS && Mixer::open(Output::SILENT))
        logWarning("There is no sound device; playing without sound");
}

bool AudioEngine::isStarted()
{
    return Mixer::current() != nullptr;
}

void AudioEngine::update(float seconds)
{
    if (Mixer* mixer = Mixer::current())
        mixer->update(seconds);
}

void AudioEngine::suspend()
{
    if (Mixer* mixer = Mixer::current())
        mixer->setSuspended(true);
}

void AudioEngine::resume()
{
    if (Mixer* mixer = Mixer::current())
        mixer->setSuspended(false);
}

void AudioEngine::startRecording()
{
    if (Mixer* mixer = Mixer::current())
        mixer->startRecording();
}

std::vector<float> AudioEngine::takeRecording()
{
    Mixer* mixer = Mixer::current();
    return mixer ? mixer->takeRecording() : std::vector<float>();
}

}
