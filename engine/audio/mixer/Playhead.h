#pragma once

#include "engine/audio/mixer/Decoder.h"

namespace engine {

// One run through a sound. It unrolls the loops into a plain row of samples, so a loop point is exact to the frame.
class Playhead {
public:
    struct Route {
        int64_t startFrame = 0;
        int64_t loopStart = 0;
        int64_t loopEnd = 0; // 0: the sound's end
        int repeats = 0; // below 0: forever
    };

    Playhead(Decoder& decoder, const Decoder::Format& format, Route route);

    // Returns how many samples it wrote; fewer than asked for when the run is over.
    size_t read(std::span<int16_t> samples);

private:
    void moveTo(int64_t frame);
    void fadeIn(std::span<int16_t> samples);

    Decoder& decoder;
    Decoder::Format format;
    Route route;
    int64_t position = 0;
    int64_t samplesFadedIn = 0;
    int64_t samplesToFadeIn = 0;
};

}
