#include "engine/audio/mixer/Playhead.h"

#include <algorithm>

namespace engine {

namespace {
constexpr int FADES_IN_A_SECOND = 200;
}

Playhead::Playhead(Decoder& source, const Decoder::Format& itsFormat, Route asked)
    : decoder(source)
    , format(itsFormat)
    , route(asked)
{
    // An end beyond the sound was measured on another recording, and so was the start.
    if (route.loopStart < 0 || route.loopStart >= format.frames || route.loopEnd > format.frames)
        route.loopStart = 0;
    if (route.loopEnd <= route.loopStart || route.loopEnd > format.frames)
        route.loopEnd = format.frames;
    moveTo(std::clamp<int64_t>(route.startFrame, 0, format.frames));

    // A loop begins with what rings on from its end, so like a later start it would break in with a click.
    if (position > 0 || route.repeats != 0)
        samplesToFadeIn = int64_t(format.sampleRate) / FADES_IN_A_SECOND * format.channels;
}

size_t Playhead::read(std::span<int16_t> samples)
{
    size_t written = 0;
    while (written < samples.size()) {
        const int64_t end = route.repeats != 0 && position <= route.loopEnd ? route.loopEnd : format.frames;
        const int64_t wanted = std::min<int64_t>((samples.size() - written) / format.channels, end - position);
        const size_t got = wanted > 0 ? decoder.read(samples.subspan(written, wanted * format.channels)) : 0;
        written += got;
        position += static_cast<int64_t>(got) / format.channels;
        if (got > 0)
            continue;

        // A loop that yields nothing, as in a file that is cut off before it, must not spin.
        if (route.repeats == 0 || position == route.loopStart)
            break;
        if (route.repeats > 0)
            --route.repeats;
        moveTo(route.loopStart);
    }
    fadeIn(samples.first(written));
    return written;
}

void Playhead::fadeIn(std::span<int16_t> samples)
{
    for (size_t index = 0; index < samples.size() && samplesFadedIn < samplesToFadeIn; ++index, ++samplesFadedIn)
        samples[index] = int16_t(samples[index] * samplesFadedIn / samplesToFadeIn);
}

void Playhead::moveTo(int64_t frame)
{
    position = frame;
    decoder.seek(frame);
}

}
