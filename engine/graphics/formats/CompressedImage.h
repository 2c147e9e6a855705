#pragma once

#include "engine/base/Geometry.h"

#include <optional>
#include <string_view>

namespace engine {

// A picture that the graphics card decompresses while it draws: the largest level of a PVR or KTX file.
struct CompressedImage {
    Size size;
    unsigned format = 0; // as OpenGL numbers it
    std::string_view blocks; // within the file, top row first
};

// Whether a file is PVR or KTX, sound or not.
bool isCompressed(std::string_view file);

// Nothing when it is cut, damaged or in a format that phones don't read.
std::optional<CompressedImage> readCompressed(std::string_view file);

}
