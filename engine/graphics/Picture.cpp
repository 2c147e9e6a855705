/*
 * Turns a picture file into what a texture takes, or finds out just its size and format. Loading
 * and measuring share `read`, which fetches the file, applies the content reader it was given and
 * reports a failure once. Either way the whole file is read; measuring saves the decoding and the
 * copy of the blocks.
 */
#include "engine/graphics/Picture.h"

#include "engine/files/Files.h"
#include "engine/files/UnusableFiles.h"
#include "engine/graphics/formats/CompressedImage.h"
#include "engine/graphics/formats/Jpeg.h"
#include "engine/graphics/formats/Png.h"

namespace engine {

namespace {

std::optional<Picture> decode(std::string_view file)
{
    // Compressed formats are tried first, because `Image::decode` takes whatever isn't a JPEG for
    // a PNG and would fail on them.
    if (const auto compressed = readCompressed(file))
        return Picture{ compressed->size, {}, compressed->format, std::string(compressed->blocks) };

    auto image = Image::decode(file);
    if (!image)
        return std::nullopt;
    image->premultiply();
    const Size size = image->getSize();
    return Picture{ size, std::move(*image) };
}

std::optional<Picture> measureContent(std::string_view file)
{
    // The blocks are left out, so `isEmpty` is true for a measured picture although its size is
    // known.
    if (const auto compressed = readCompressed(file))
        return Picture{ compressed->size, {}, compressed->format };

    const auto size = isJpeg(file) ? measureJpeg(file) : measurePng(file);
    return size ? std::optional(Picture{ *size }) : std::nullopt;
}

std::optional<Picture> read(const std::string& path, std::optional<Picture> (*readContent)(std::string_view file))
{
    const auto file = files::read(path);
    auto picture = file ? readContent(*file) : std::nullopt;
    if (!picture)
        files::reportUnusable("picture", path);
    return picture;
}

}

std::optional<Picture> Picture::load(const std::string& path)
{
    return read(path, decode);
}

std::optional<Picture> Picture::measure(const std::string& path)
{
    return read(path, measureContent);
}

}
