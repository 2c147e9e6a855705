/*
 * Computes checksums with zlib, piece by piece, so that a file of any length needs just one small
 * buffer.
 */
#include "game/assets/list/CRC32.h"

#include <zlib.h>

#include <cstdio>

namespace autoasset {

namespace {
constexpr size_t CHUNK_SIZE = 32768;
}

uint32_t CRC32::crc32(const void* bytes, size_t count, uint32_t running)
{
    // zlib answers a null pointer with its start value, which would throw away the running
    // checksum.
    if (count == 0)
        return running;
    return uint32_t(crc32_z(running, static_cast<const Bytef*>(bytes), count));
}

std::optional<uint32_t> CRC32::execute(const std::string& path)
{
    std::FILE* file = std::fopen(path.c_str(), "rb");
    if (!file)
        return std::nullopt;

    char chunk[CHUNK_SIZE];
    uint32_t checksum = 0;
    // 40,000 bytes take two rounds, 32,768 and then 7,232, each continuing from the last checksum.
    // An empty file gives 0.
    while (!std::feof(file) && !std::ferror(file))
        checksum = crc32(chunk, std::fread(chunk, 1, sizeof chunk, file), checksum);
    const bool readWhole = !std::ferror(file);
    std::fclose(file);
    return readWhole ? std::optional(checksum) : std::nullopt;
}

}
