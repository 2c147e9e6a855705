/*
 * Decodes picture files into rows of four-byte pixels and changes them in place. Loading picks the
 * decoder by content and reports what it can't use, except for compressed files, which are sound
 * but not readable here. Pixel access by column and row is checked against the borders, while
 * `getRow` leaves that to its caller.
 */
#include "engine/graphics/Image.h"

#include "engine/files/Files.h"
#include "engine/files/UnusableFiles.h"
#include "engine/graphics/formats/CompressedImage.h"
#include "engine/graphics/formats/Jpeg.h"
#include "engine/graphics/formats/Png.h"

#include <cstring>
#include <utility>

namespace engine {

std::optional<Image> Image::load(const std::string& path)
{
    auto file = files::read(path);
    auto image = file ? decode(*file) : std::nullopt;
    if (!image && !(file && isCompressed(*file)))
        files::reportUnusable("picture", path);
    return image;
}

std::optional<Image> Image::decode(std::string_view file)
{
    return isJpeg(file) ? decodeJpeg(file) : decodePng(file);
}

// `bytes` is declared after `width` and `height`, so it is sized from the values already raised to
// 0. The cast comes first to make the product a `size_t` and not an `int`.
Image::Image(int columns, int rows, Rgba fill)
    : width(std::max(columns, 0))
    , height(std::max(rows, 0))
    , bytes(static_cast<size_t>(width) * height * sizeof(Rgba))
{
    // The vector starts out zeroed, which is this very colour.
    if (fill == Rgba{ 0, 0, 0, 0 })
        return;
    for (size_t offset = 0; offset < bytes.size(); offset += sizeof(Rgba))
        std::memcpy(&bytes[offset], &fill, sizeof(Rgba));
}

Rgba Image::getPixel(int column, int row) const
{
    if (column < 0 || column >= width || row < 0 || row >= height)
        return { 0, 0, 0, 0 };
    const uint8_t* pixel = getRow(row) + column * sizeof(Rgba);
    return { pixel[0], pixel[1], pixel[2], pixel[3] };
}

void Image::setPixel(int column, int row, Rgba color)
{
    if (column >= 0 && column < width && row >= 0 && row < height)
        std::memcpy(getRow(row) + column * sizeof(Rgba), &color, sizeof(Rgba));
}

void Image::premultiply()
{
    // The flag is set even when there is no alpha channel to apply. A second pass would darken
    // translucent pixels again.
    if (std::exchange(isPremultiplied, true) || !withAlphaChannel)
        return;
    for (uint8_t *pixel = bytes.data(), *end = pixel + bytes.size(); pixel != end; pixel += sizeof(Rgba)) {
        uint8_t alpha = pixel[3];
        // Full alpha leaves the colours as they are.
        if (alpha == 255)
            continue;
        pixel[0] = modulate(pixel[0], alpha);
        pixel[1] = modulate(pixel[1], alpha);
        pixel[2] = modulate(pixel[2], alpha);
    }
}

void Image::flipVertically()
{
    std::vector<uint8_t> flipped(bytes.size());
    size_t rowBytes = width * sizeof(Rgba);
    // With a width of 0 the buffer is empty, and even taking the address of its first element
    // would be invalid.
    for (int row = 0; row < height && rowBytes; ++row)
        std::memcpy(&flipped[row * rowBytes], getRow(height - 1 - row), rowBytes);
    bytes = std::move(flipped);
}

bool Image::savePng(const std::string& path) const
{
    auto file = encodePng(*this);
    // False when encoding fails, in which case nothing is written, or when writing does.
    return file && files::write(path, *file, files::Sync::Later);
}

}
