#pragma once

#include "engine/graphics/Image.h"

namespace engine {

// A picture file as a texture takes it: pixels, or blocks that the graphics card decompresses while it draws. The
// colours of both are multiplied by their alpha; those of blocks already in the file.
struct Picture {
    // PNG, JPEG, PVR or KTX, told by the content. Nothing, and one line in the log, when the file is missing or
    // damaged. Any thread may load one.
    static std::optional<Picture> load(const std::string& path);

    // The same without pixels and blocks, at a hundredth of the price.
    static std::optional<Picture> measure(const std::string& path);

    bool isEmpty() const { return image.isEmpty() && blocks.empty(); }

    Size size;
    Image image;
    unsigned compression = 0; // the format of the blocks, as OpenGL numbers it; 0 for an image
    std::string blocks;
};

}
