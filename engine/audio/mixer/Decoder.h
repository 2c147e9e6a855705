#pragma once

#include <cstdint>
#include <optional>
#include <span>

namespace engine {

// Where a voice gets its samples. A frame is one sample of each channel. Used by the audio thread only.
class Decoder {
public:
    struct Format {
        int channels = 0; // 1 or 2
        int sampleRate = 0;
        int64_t frames = 0;
    };

    static bool isPlayableRate(long rate) { return rate >= 1000 && rate <= 192000; }

    virtual ~Decoder() = default;

    // Nothing when the source is damaged.
    virtual std::optional<Format> open() = 0;

    virtual void seek(int64_t frame) = 0;

    // Fills the start of `samples` and returns how many it wrote: 0 at the end and where the source breaks off.
    virtual size_t read(std::span<int16_t> samples) = 0;
};

}
