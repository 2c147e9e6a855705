#pragma once

#include <string>
#include <vector>

namespace content {

struct PixelSize {
    int width = 0;
    int height = 0;
};

// SVG elements as the bytes of a picture file: JPEG when `fileName` ends in ".jpg", else PNG.
std::string rasterize(const std::string& elements, PixelSize size, const std::string& fileName);

// One picture of a sheet, with its top left corner there.
struct Patch {
    std::string elements;
    int x = 0;
    int y = 0;
    PixelSize size;
};

// How far the edge pixels of a patch are repeated around it, so that a filtered edge shows no neighbour.
constexpr int PATCH_BLEED = 2;

// Likewise for several pictures in one file. Each is cut off at its own edges.
std::string rasterizeSheet(const std::vector<Patch>& patches, PixelSize size, const std::string& fileName);

// The size of a PNG or JPEG file.
PixelSize measurePicture(const std::string& path);

}
