#pragma once

#include <bit>
#include <cstdint>

// An asset list as it lies on disk: a header and four sections, each a vector of entries that point into a body.
// Names are indexes into the strings; the three keyed vectors are sorted by the bytes of their names.
namespace autoasset::format {

static_assert(std::endian::native == std::endian::little, "lists are read in place");

inline constexpr char MAGIC[3] = { 'A', 'S', 'T' };

struct Section {
    uint32_t vectorOffset;
    uint32_t listSize;
    uint32_t bodyOffset;
};

struct Header {
    char magic[3];
    char uuid[37];
    uint32_t timestamp;
    uint32_t reserved;
    Section strings; // offsets of NUL-terminated texts
    Section relatedFiles; // ListEntry, each a run of string ids
    Section envFiles; // ListEntry, each a run of Variant
    Section assetFiles; // FileEntry, each one FileRecord
};
static_assert(sizeof(Header) == 96);

struct ListEntry {
    uint32_t key;
    uint32_t listOffset;
    uint32_t listCount;
};

struct Variant {
    uint32_t env;
    uint32_t path;
};

struct FileEntry {
    uint32_t key;
    uint32_t infoOffset;
};

struct FileRecord {
    uint32_t size;
    uint32_t crc32;
    uint32_t fileType;
    uint8_t localLock;
    uint8_t unused[3];
};

}
