#pragma once

#include <string>

namespace content {

struct PixelSize {
    int width = 0;
    int height = 0;
};

// SVG elements as the bytes of a picture file: JPEG when `fileName` ends in ".jpg", else PNG.
std::string rasterize(const std::string& elements, PixelSize size, const std::string& fileName);

// The size of a PNG or JPEG file.
PixelSize measurePicture(const std::string& path);

}
