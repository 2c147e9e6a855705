#include "engine/audio/mixer/Source.h"

#define AL_ALEXT_PROTOTYPES
#include <AL/alext.h>

namespace engine {

namespace {

constexpr int MOST_SERVINGS_OF_A_FADE = 50; // then the device stands still, and nothing is heard anyway

// It moves on with each step that the device mixes, and is never read in the middle of one.
int64_t deviceClock()
{
    ALCint64SOFT clock = 0;
    alcGetInteger64vSOFT(alcGetContextsDevice(alcGetCurrentContext()), ALC_DEVICE_CLOCK_SOFT, 1, &clock);
    return clock;
}

}

Source::Source()
{
    alGenSources(1, &id);
    if (id != 0)
        alGenBuffers(buffers.size(), buffers.data());
}

Source::~Source()
{
    if (id == 0)
        return;
    alDeleteSources(1, &id);
    alDeleteBuffers(buffers.size(), buffers.data());
}

int Source::ask(int property) const
{
    ALint value = 0;
    alGetSourcei(id, property, &value);
    return value;
}

bool Source::isPlaying() const
{
    return ask(AL_SOURCE_STATE) == AL_PLAYING;
}

void Source::setVolume(float volume)
{
    fade.reset();
    alSourcef(id, AL_GAIN, volume);
}

bool Source::fallSilent()
{
    if (!isPlaying())
        return true;
    if (!fade) {
        alSourcef(id, AL_GAIN, 0);
        fade = { deviceClock() };
    }
    // The device turns a source down in the course of its next step.
    return deviceClock() != fade->start || ++fade->servings > MOST_SERVINGS_OF_A_FADE;
}

}
