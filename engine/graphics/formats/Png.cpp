#include "engine/graphics/formats/Png.h"

#include <png.h>

namespace engine {

std::optional<Image> decodePng(std::string_view file)
{
    png_image png{ .version = PNG_IMAGE_VERSION };
    if (!png_image_begin_read_from_memory(&png, file.data(), file.size()))
        return std::nullopt;
    if (png.width > Image::LONGEST_SIDE || png.height > Image::LONGEST_SIDE) {
        png_image_free(&png);
        return std::nullopt;
    }

    Image image(static_cast<int>(png.width), static_cast<int>(png.height));
    image.setHasAlpha(png.format & PNG_FORMAT_FLAG_ALPHA);
    png.format = PNG_FORMAT_RGBA;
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
    png_alloc_size_t length = PNG_IMAGE_PNG_SIZE_MAX(png);
    std::string file(length, '\0');
    if (!png_image_write_to_memory(&png, file.data(), &length, 0, image.getRow(0), 0, nullptr))
        return std::nullopt;
    file.resize(length);
    return file;
}

}
