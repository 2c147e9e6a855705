#pragma once

#include "engine/base/Color.h"
#include "engine/base/Geometry.h"

#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

// Pixels in memory, top row first. Any thread may load one.
class Image {
public:
    // What every OpenGL ES 2 device takes, and the bound on what a damaged file can make us allocate.
    static constexpr int LONGEST_SIDE = 4096;

    // A PNG or JPEG file, told by its content. Nothing, and one line in the log, when it is missing or damaged.
    // Nothing, without a line, when it is compressed for the graphics card, which alone can read its pixels.
    static std::optional<Image> load(const std::string& path);
    static std::optional<Image> decode(std::string_view bytes);

    Image() = default;
    Image(int width, int height, Rgba fill = { 0, 0, 0, 0 });

    int getWidth() const { return width; }
    int getHeight() const { return height; }
    Size getSize() const { return { width, height }; }
    bool isEmpty() const { return bytes.empty(); }

    // False for a file without an alpha channel, all of whose pixels are opaque.
    void setHasAlpha(bool has) { withAlphaChannel = has; }

    // Rows count from the top. Outside the image everything is transparent.
    Rgba getPixel(int column, int row) const;
    void setPixel(int column, int row, Rgba color);

    // Red, green, blue and alpha of each pixel, row after row.
    uint8_t* getRow(int row) { return bytes.data() + static_cast<size_t>(row) * width * sizeof(Rgba); }
    const uint8_t* getRow(int row) const { return bytes.data() + static_cast<size_t>(row) * width * sizeof(Rgba); }

    // Multiplies the colours by their alpha, as textures hold them. Only the first call does anything.
    void premultiply();
    void flipVertically();

    bool savePng(const std::string& path) const;

private:
    int width = 0;
    int height = 0;
    bool withAlphaChannel = true;
    bool isPremultiplied = false;
    std::vector<uint8_t> bytes;
};

}
