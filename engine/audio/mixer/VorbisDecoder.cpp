#include "engine/audio/mixer/VorbisDecoder.h"

#include "engine/files/UnusableFiles.h"

#define OV_EXCLUDE_STATIC_CALLBACKS
#include <vorbis/vorbisfile.h>

namespace engine {

namespace {

constexpr int LITTLE_ENDIAN_SAMPLES = 0;
constexpr int SIGNED_SAMPLES = 1;
constexpr int MOST_HOLES_IN_A_ROW = 16;

std::optional<Decoder::Format> formatOf(OggVorbis_File* file)
{
    const vorbis_info* info = ov_info(file, 0);
    const int64_t frames = ov_pcm_total(file, -1);
    // The links of a chained file may each have a format of their own, which one voice can't follow.
    if (ov_streams(file) != 1 || info->channels > 2 || !Decoder::isPlayableRate(info->rate) || frames <= 0)
        return std::nullopt;
    // Damaged tables show only when decoding begins, and the library would crash if it were to begin twice.
    if (ov_pcm_seek(file, 0) != 0)
        return std::nullopt;
    return Decoder::Format{ info->channels, static_cast<int>(info->rate), frames };
}

}

VorbisDecoder::VorbisDecoder(std::string filePath)
    : path(std::move(filePath))
{
}

VorbisDecoder::~VorbisDecoder()
{
    if (file)
        ov_clear(file.get());
}

std::optional<Decoder::Format> VorbisDecoder::open()
{
    file = std::make_unique<OggVorbis_File>();
    if (ov_fopen(path.c_str(), file.get()) != 0)
        file.reset();

    const auto format = file ? formatOf(file.get()) : std::nullopt;
    if (!format)
        files::reportUnusable("sound", path);
    return format;
}

void VorbisDecoder::seek(int64_t frame)
{
    if (ov_pcm_tell(file.get()) != frame)
        ov_pcm_seek(file.get(), frame);
}

size_t VorbisDecoder::read(std::span<int16_t> samples)
{
    long bytes = OV_HOLE;
    for (int holes = 0; bytes == OV_HOLE && holes < MOST_HOLES_IN_A_ROW; ++holes) {
        bytes = ov_read(file.get(), reinterpret_cast<char*>(samples.data()), static_cast<int>(samples.size_bytes()),
            LITTLE_ENDIAN_SAMPLES, sizeof(int16_t), SIGNED_SAMPLES, nullptr);
    }
    return bytes > 0 ? bytes / sizeof(int16_t) : 0;
}

}
