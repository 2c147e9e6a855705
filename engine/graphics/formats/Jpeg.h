#pragma once

#include "engine/graphics/Image.h"

namespace engine {

bool isJpeg(std::string_view file);
std::optional<Image> decodeJpeg(std::string_view file);

// The size of a file that is whole. Whether its pixels are sound, only decoding them tells.
std::optional<Size> measureJpeg(std::string_view file);

}
