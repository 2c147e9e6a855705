#pragma once

#include "engine/graphics/Image.h"

namespace engine {

std::optional<Image> decodePng(std::string_view file);

// The size of a file whose checksums are all right, at a hundredth of the price of its pixels.
std::optional<Size> measurePng(std::string_view file);

std::optional<std::string> encodePng(const Image& image);

}
