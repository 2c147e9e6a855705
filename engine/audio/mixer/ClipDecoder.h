/*
 * Serves the samples of a bank's clip as a mono source, copying from a position that `seek` sets
 * and `read` moves on.
 */
#pragma once

#include "engine/audio/AudioBank.h"
#include "engine/audio/mixer/Decoder.h"

#include <algorithm>

namespace engine {

// Reads an entry of a bank.
class ClipDecoder : public Decoder {
public:
    explicit ClipDecoder(std::shared_ptr<const AudioBank::Clip> source)
        : clip(std::move(source))
    {
    }

    std::optional<Format> open() override { return Format{ 1, clip->sampleRate, std::ssize(clip->samples) }; }
    void seek(int64_t frame) override { position = frame; }

    size_t read(std::span<int16_t> samples) override
    {
        // The position has to lie within the clip or at its end, since the difference is unsigned;
        // at the end it gives 0.
        const size_t count = std::min(samples.size(), clip->samples.size() - position);
        std::copy_n(clip->samples.data() + position, count, samples.data());
        position += count;
        return count;
    }

private:
    std::shared_ptr<const AudioBank::Clip> clip;
    size_t position = 0;
};

}
