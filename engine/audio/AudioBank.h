#pragma once

#include "engine/audio/PathType.h"

#include <cstdint>
#include <map>
#include <memory>

namespace engine {

// A set of short named sounds that lie in memory ready to play. A sound made from a bank keeps its samples alive, so
// the bank may go first.
//
// The file is "BANK", the number of entries, and for each the length of its name, the name, the sample rate, the
// number of samples and the samples. Numbers are 32 bits, samples 16 bits and mono, both little-endian.
class AudioBank {
public:
    struct Clip {
        int sampleRate = 0;
        std::vector<int16_t> samples;
    };
    using Clips = std::map<std::string, Clip, std::less<>>;

    // Null, with a line in the log, when the file is missing or damaged.
    static std::shared_ptr<const AudioBank> newBank(const std::string& path, PathType type);

    // The bytes of a bank file.
    static std::string pack(const Clips& clips);

    const Clip* find(std::string_view name) const;

private:
    Clips clips;
};

}
