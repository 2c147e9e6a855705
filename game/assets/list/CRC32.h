#pragma once

#include <cstddef>
#include <cstdint>
#include <optional>
#include <string>

namespace autoasset {

// The checksum that asset lists record: the CRC-32 of zip and gzip.
class CRC32 {
public:
    // The checksum after these bytes; `running` is the result for the bytes before them.
    static uint32_t crc32(const void* bytes, size_t count, uint32_t running = 0);

    // The checksum of a file. An unreadable one has none, so that it can't pass for an empty one.
    static std::optional<uint32_t> execute(const std::string& path);
};

}
