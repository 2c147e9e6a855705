/*
 * Recognises PVR and KTX files by signature and copies thirteen header words, which the reader for
 * that kind turns into common Levels. readCompressed then checks format, sides and the length of
 * all levels before it returns the largest one. The result is a view into the caller's bytes, so
 * they must outlive it.
 */
#include "engine/graphics/formats/CompressedImage.h"

#include "engine/graphics/Image.h"

#include <GLES2/gl2.h>
#include <GLES2/gl2ext.h>
#include <GLES3/gl3.h>

#include <cstring>

namespace engine {

namespace {

// Numbers from a file are unsigned 32-bit values widened to 64 bits, so none of them can equal -1
// and match such a row by accident.
constexpr int64_t NOT_IN_PVR = -1;

struct Format {
    int64_t name; // OpenGL's and KTX's number
    int64_t inPvr; // PVR's
    int blockWidth;
    int blockHeight;
    int blockBytes;
    // The first four rows need two blocks a side even for tiny pictures: 4 x 4 pixels at 4 bits
    // take 2 * 2 * 8 = 32 bytes, not 8.
    int leastBlocks = 1; // a side

    uint64_t bytesOf(uint32_t width, uint32_t height) const
    {
        // Rounds up to whole blocks: 10 pixels in blocks of 4 make (10 + 3) / 4 = 3, so 10 x 10
        // pixels at 8 bytes a block take 3 * 3 * 8 = 72 bytes.
        const auto count = [this](uint32_t pixels, int side) -> uint64_t {
            return std::max<int>((pixels + side - 1) / side, leastBlocks);
        };
        return count(width, blockWidth) * count(height, blockHeight) * blockBytes;
    }
};

constexpr Format FORMATS[] = {
    { GL_COMPRESSED_RGB_PVRTC_2BPPV1_IMG, 0, 8, 4, 8, 2 },
    { GL_COMPRESSED_RGBA_PVRTC_2BPPV1_IMG, 1, 8, 4, 8, 2 },
    { GL_COMPRESSED_RGB_PVRTC_4BPPV1_IMG, 2, 4, 4, 8, 2 },
    { GL_COMPRESSED_RGBA_PVRTC_4BPPV1_IMG, 3, 4, 4, 8, 2 },
    { GL_COMPRESSED_RGBA_PVRTC_2BPPV2_IMG, 4, 8, 4, 8 },
    { GL_COMPRESSED_RGBA_PVRTC_4BPPV2_IMG, 5, 4, 4, 8 },
    { GL_ATC_RGB_AMD, NOT_IN_PVR, 4, 4, 8 },
    { GL_ATC_RGBA_EXPLICIT_ALPHA_AMD, NOT_IN_PVR, 4, 4, 16 },
    { GL_ATC_RGBA_INTERPOLATED_ALPHA_AMD, NOT_IN_PVR, 4, 4, 16 },
    { GL_ETC1_RGB8_OES, 6, 4, 4, 8 },
    { GL_COMPRESSED_RGB8_ETC2, 22, 4, 4, 8 },
    { GL_COMPRESSED_RGBA8_ETC2_EAC, 23, 4, 4, 16 },
    { GL_COMPRESSED_RGB8_PUNCHTHROUGH_ALPHA1_ETC2, 24, 4, 4, 8 },
    { GL_COMPRESSED_RGB_S3TC_DXT1_EXT, NOT_IN_PVR, 4, 4, 8 },
    { GL_COMPRESSED_RGBA_S3TC_DXT1_EXT, 7, 4, 4, 8 },
    { GL_COMPRESSED_RGBA_S3TC_DXT3_EXT, 9, 4, 4, 16 },
    { GL_COMPRESSED_RGBA_S3TC_DXT5_EXT, 11, 4, 4, 16 },
    { GL_COMPRESSED_RGBA_ASTC_4x4_KHR, 27, 4, 4, 16 },
    { GL_COMPRESSED_RGBA_ASTC_5x4_KHR, 28, 5, 4, 16 },
    { GL_COMPRESSED_RGBA_ASTC_5x5_KHR, 29, 5, 5, 16 },
    { GL_COMPRESSED_RGBA_ASTC_6x5_KHR, 30, 6, 5, 16 },
    { GL_COMPRESSED_RGBA_ASTC_6x6_KHR, 31, 6, 6, 16 },
    { GL_COMPRESSED_RGBA_ASTC_8x5_KHR, 32, 8, 5, 16 },
    { GL_COMPRESSED_RGBA_ASTC_8x6_KHR, 33, 8, 6, 16 },
    { GL_COMPRESSED_RGBA_ASTC_8x8_KHR, 34, 8, 8, 16 },
    { GL_COMPRESSED_RGBA_ASTC_10x5_KHR, 35, 10, 5, 16 },
    { GL_COMPRESSED_RGBA_ASTC_10x6_KHR, 36, 10, 6, 16 },
    { GL_COMPRESSED_RGBA_ASTC_10x8_KHR, 37, 10, 8, 16 },
    { GL_COMPRESSED_RGBA_ASTC_10x10_KHR, 38, 10, 10, 16 },
    { GL_COMPRESSED_RGBA_ASTC_12x10_KHR, 39, 12, 10, 16 },
    { GL_COMPRESSED_RGBA_ASTC_12x12_KHR, 40, 12, 12, 16 },
};

// `numbering` picks the column to compare, so one search serves both OpenGL's numbers and PVR's.
const Format* findFormat(int64_t Format::* numbering, int64_t number)
{
    const Format* found = std::ranges::find(FORMATS, number, numbering);
    return found == std::end(FORMATS) ? nullptr : found;
}

// All that a header says: a picture in levels, each half as wide and high as the one before.
struct Levels {
    const Format* format; // null for one that isn't in the table
    uint32_t width;
    uint32_t height;
    uint32_t count; // 0 counts as 1
    // Counted from the beginning of the file.
    uint64_t start;
    uint32_t gap = 0; // before each
};

using Words = std::array<uint32_t, 13>;

Levels readKtx(Words words)
{
    constexpr uint32_t OTHER_BYTE_ORDER = 0x01020304;
    constexpr uint64_t HEADER_BYTES = 64;
    // KTX stores a known number first. Reading it reversed means that the writer had the other
    // byte order, so every header word is swapped before use.
    if (words[0] == OTHER_BYTE_ORDER)
        std::ranges::transform(words, words.begin(), [](uint32_t word) { return __builtin_bswap32(word); });
    // Word 12 is the length of the metadata between the header and the first level. The gap is the
    // 32-bit size that KTX puts before each level; it is skipped, and the size is computed from
    // the format instead.
    return { findFormat(&Format::name, words[4]), words[6], words[7], words[11], HEADER_BYTES + words[12],
        sizeof(uint32_t) };
}

Levels readPvr(Words words)
{
    constexpr uint64_t HEADER_BYTES = 52;
    // The pixel format takes two words. Only when the upper one is 0 is the lower one a number of
    // a compressed format; otherwise it describes plain channels. Height comes before width in
    // this header, hence 7 and then 6.
    const bool isCompressed = words[3] == 0;
    return { isCompressed ? findFormat(&Format::inPvr, words[2]) : nullptr, words[7], words[6], words[11],
        HEADER_BYTES + words[12] };
}

// Version 2, which older tools write.
Levels readOldPvr(Words words)
{
    // Pairs the old type, the low byte of word 4, with the newer PVR number: 0x19 becomes 3, which
    // the table lists as PVRTC with alpha at 4 bits.
    constexpr std::pair<uint32_t, int64_t> NEW_NUMBERS[] = { { 0x0C, 1 }, { 0x0D, 3 }, { 0x18, 1 }, { 0x19, 3 },
        { 0x36, 6 } };
    const auto* number = std::ranges::find(NEW_NUMBERS, words[4] & 0xFF, &std::pair<uint32_t, int64_t>::first);
    const Format* format = number == std::end(NEW_NUMBERS) ? nullptr : findFormat(&Format::inPvr, number->second);
    // Word 3 counts the levels below the largest, hence the 1 added; should that wrap to 0, it
    // still counts as one level. Word 0 is the header's own length, which is where the pixels
    // start.
    return { format, words[2], words[1], words[3] + 1, words[0] };
}

// `signaturePlace` and `wordsPlace` are offsets in the file. They differ where the signature isn't
// part of the words, as in KTX, or stands late among them, as in old PVR at byte 44.
struct Kind {
    std::string_view signature;
    size_t signaturePlace;
    size_t wordsPlace;
    Levels (*read)(Words words);
};

constexpr Kind KINDS[] = {
    { "\xABKTX 11\xBB\r\n\x1A\n", 0, 12, readKtx },
    { "PVR\3", 0, 0, readPvr },
    { "PVR!", 44, 0, readOldPvr },
};

const Kind* kindOf(std::string_view file)
{
    const Kind* found = std::ranges::find_if(KINDS, [file](const Kind& kind) {
        // The length is checked first, so that neither substr here nor the copying of the words in
        // readCompressed can reach past the end.
        return file.size() >= kind.wordsPlace + sizeof(Words)
            && file.substr(kind.signaturePlace).starts_with(kind.signature);
    });
    return found == std::end(KINDS) ? nullptr : found;
}

// Adds up all levels and compares the end with the file's length. Four levels of 8 x 8 pixels in
// ETC1 take 32 + 8 + 8 + 8 = 56 bytes after the start. `levels.format` must not be null.
bool areWhole(const Levels& levels, uint64_t fileBytes)
{
    uint64_t end = levels.start;
    uint32_t width = levels.width;
    uint32_t height = levels.height;
    // Stopping once the end is passed keeps a huge count from a damaged header cheap, as each
    // level adds at least one block.
    for (uint32_t level = 0; level < std::max(levels.count, 1u) && end <= fileBytes; ++level) {
        end += levels.gap + levels.format->bytesOf(width, height);
        // Sides halve downwards but stay at 1, so 8 x 2 is followed by 4 x 1 and 2 x 1.
        width = std::max(width / 2, 1u);
        height = std::max(height / 2, 1u);
    }
    return end <= fileBytes;
}

}

bool isCompressed(std::string_view file)
{
    return kindOf(file);
}

std::optional<CompressedImage> readCompressed(std::string_view file)
{
    const Kind* kind = kindOf(file);
    if (!kind)
        return std::nullopt;

    Words words;
    // Copied rather than cast, because the bytes of a file needn't be aligned for 32-bit words.
    std::memcpy(words.data(), &file[kind->wordsPlace], sizeof(words));
    const Levels levels = kind->read(words);
    const auto [shorter, longer] = std::minmax(levels.width, levels.height);
    // The order matters: areWhole uses the format, and sides within the limit keep the rounding in
    // bytesOf from overflowing.
    if (!levels.format || shorter == 0 || longer > Image::LONGEST_SIDE || !areWhole(levels, file.size()))
        return std::nullopt;
    return CompressedImage{ { levels.width, levels.height }, static_cast<unsigned>(levels.format->name),
        file.substr(levels.start + levels.gap, levels.format->bytesOf(levels.width, levels.height)) };
}

}
