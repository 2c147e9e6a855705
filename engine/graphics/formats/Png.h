#pragma once

#include "engine/graphics/Image.h"

namespace engine {

std::optional<Image> decodePng(std::string_view file);
std::optional<std::string> encodePng(const Image& image);

}
