/*
 * Reads and writes PNG through libpng's simplified interface. Both ways of reading start in
 * readHeader, which turns away oversized pictures before memory is taken for their pixels.
 * decodePng then reads the pixels as RGBA, while measurePng only checks the chunks' checksums.
 */
#include "engine/graphics/formats/Png.h"

#include <png.h>
#include <zlib.h>

namespace engine {

namespace {

constexpr size_t SIGNATURE_LENGTH = 8;
constexpr size_t FRAME_LENGTH = 12; // a chunk's length, kind and checksum
constexpr size_t KIND_LENGTH = 4;

// Reads up to the pixels. After true, the caller owes a png_image_free or png_image_finish_read.
bool readHeader(png_image& png, std::string_view file)
{
    if (!png_image_begin_read_from_memory(&png, file.data(), file.size()))
        return false;
    if (png.width <= Image::LONGEST_SIDE && png.height <= Image::LONGEST_SIDE)
        return true;
    png_image_free(&png);
    return false;
}

// Walks from chunk to chunk and succeeds only on reaching IEND with every checksum right, so a
// file that is cut between two chunks fails too.
bool areChecksumsRight(std::string_view file)
{
    for (size_t start = SIGNATURE_LENGTH; start + FRAME_LENGTH <= file.size();) {
        const auto* chunk = reinterpret_cast<png_const_bytep>(&file[start]);
        const size_t length = png_get_uint_32(chunk);
        // The loop's condition guarantees that the subtraction can't go below 0, whereas adding a
        // length from the file to `start` might overflow.
        if (length > file.size() - start - FRAME_LENGTH)
            return false;

        const png_const_bytep kind = chunk + sizeof(uint32_t);
        // The checksum covers the kind and the data but not the length: for 13 bytes of data it
        // spans 17, and the next chunk starts 25 bytes after this one.
        const size_t checkedLength = KIND_LENGTH + length;
        if (crc32(0, kind, static_cast<uInt>(checkedLength)) != png_get_uint_32(kind + checkedLength))
            return false;
        if (file.substr(start + sizeof(uint32_t), KIND_LENGTH) == "IEND")
            return true;
        start += FRAME_LENGTH + length;
    }
    return false;
}

}

std::optional<Size> measurePng(std::string_view file)
{
    png_image png{ .version = PNG_IMAGE_VERSION };
    if (!readHeader(png, file))
        return std::nullopt;
    const Size size(png.width, png.height);
    png_image_free(&png);
    return areChecksumsRight(file) ? std::optional(size) : std::nullopt;
}

std::optional<Image> decodePng(std::string_view file)
{
    png_image png{ .version = PNG_IMAGE_VERSION };
    if (!readHeader(png, file))
        return std::nullopt;

    Image image(static_cast<int>(png.width), static_cast<int>(png.height));
    // Has to come before the next line, which replaces the file's format with the one wanted for
    // the output.
    image.setHasAlpha(png.format & PNG_FORMAT_FLAG_ALPHA);
    png.format = PNG_FORMAT_RGBA;
    // Row stride 0 means rows without padding. libpng releases its state here whether or not the
    // reading succeeds, so no png_image_free follows.
    if (!png_image_finish_read(&png, nullptr, image.getRow(0), 0, nullptr))
        return std::nullopt;
    return image;
}

std::optional<std::string> encodePng(const Image& image)
{
    if (image.isEmpty())
        return std::nullopt;

    png_image png{
        .version = PNG_IMAGE_VERSION,
        .width = static_cast<png_uint_32>(image.getWidth()),
        .height = static_cast<png_uint_32>(image.getHeight()),
        .format = PNG_FORMAT_RGBA,
        .flags = PNG_IMAGE_FLAG_FAST,
    };
    // An upper bound for the buffer; writing replaces it with the true length, to which the file
    // is then cut.
    png_alloc_size_t length = PNG_IMAGE_PNG_SIZE_MAX(png);
    std::string file(length, '\0');
    if (!png_image_write_to_memory(&png, file.data(), &length, 0, image.getRow(0), 0, nullptr))
        return std::nullopt;
    file.resize(length);
    return file;
}

}
