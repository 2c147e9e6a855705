/*
 * Builds small compressed pictures in memory, as KTX, PVR and the older PVR layout, for tests to
 * write to files or read directly. The three builders take the same Compressed and differ in the
 * header they put before its blocks.
 */
#pragma once

#include <initializer_list>
#include <string>

// PVR and KTX files around blocks for the graphics card.
namespace samples {

// Writes each word in the byte order of the machine that runs the test.
inline std::string words(std::initializer_list<uint32_t> list)
{
    std::string bytes;
    for (uint32_t word : list)
        bytes.append(reinterpret_cast<const char*>(&word), sizeof(word));
    return bytes;
}

// 8 by 8 pixels in ETC1: red and green above, blue and white below.
inline const std::string ETC1_BLOCKS{ "\xFF\0\0\0\0\0\0\0\0\xFF\0\0\0\0\0\0\0\0\xFF\0\0\0\0\0\xFF\xFF\xFF\0\0\0\0\0",
    32 };
constexpr uint32_t ETC1_IN_KTX = 0x8D64;
constexpr uint32_t ETC1_IN_PVR = 6;
constexpr uint32_t ETC1_IN_OLD_PVR = 0x36;

struct Compressed {
    uint32_t format;
    uint32_t width = 8;
    uint32_t height = 8;
    // Changes the header alone: blocks for further levels must be appended by the caller.
    uint32_t levels = 1;
    std::string blocks = ETC1_BLOCKS;
};

inline std::string ktx(const Compressed& picture)
{
    const auto blockBytes = static_cast<uint32_t>(picture.blocks.size());
    return "\xABKTX 11\xBB\r\n\x1A\n"
        + words({ 0x04030201, 0, 1, 0, picture.format, 0x1907, picture.width, picture.height, 0, 0, 1, picture.levels,
            8, 4, 0x00410041, blockBytes })
        + picture.blocks;
}

inline std::string pvr(const Compressed& picture)
{
    // The height comes before the width here, the reverse of the KTX header.
    return "PVR\3"
        + words({ 0, picture.format, 0, 0, 0, picture.height, picture.width, 1, 1, 1, picture.levels, 4, 0x00410041 })
        + picture.blocks;
}

inline std::string oldPvr(const Compressed& picture)
{
    const auto blockBytes = static_cast<uint32_t>(picture.blocks.size());
    // This header counts the levels below the first, so a single level is written as 0. Zero
    // levels would wrap around to the largest number.
    return words({ 52, picture.height, picture.width, picture.levels - 1, picture.format, blockBytes, 4, 0, 0, 0, 0 })
        + "PVR!" + words({ 1 }) + picture.blocks;
}

}
