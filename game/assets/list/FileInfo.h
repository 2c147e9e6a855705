#pragma once

#include <cstdint>

namespace autoasset {

enum class FileType : uint32_t {
    UNKNOWN = 0, // or not listed
    IMAGE = 1,
    OTHER = 2,
    BITMAP_FONT = 3,
    PARTICLE = 4,
    ANIMATION = 5,
    LAYOUT = 6,
};

// What an asset list records of one file.
struct FileInfo {
    uint32_t size = 0;
    uint32_t crc32 = 0;
    FileType fileType = FileType::UNKNOWN;
    bool localLock = false; // the file and its related files must all come from the package, or all from downloads
};

}
