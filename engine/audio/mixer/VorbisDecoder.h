#pragma once

#include "engine/audio/mixer/Decoder.h"

#include <memory>
#include <string>

struct OggVorbis_File;

namespace engine {

// Reads an Ogg Vorbis file piece by piece.
class VorbisDecoder : public Decoder {
public:
    explicit VorbisDecoder(std::string path);
    ~VorbisDecoder() override;

    std::optional<Format> open() override;
    void seek(int64_t frame) override;
    size_t read(std::span<int16_t> samples) override;

private:
    std::string path;
    std::unique_ptr<OggVorbis_File> file; // null until it is open
};

}
