#pragma once

#include "engine/graphics/Image.h"

namespace engine {

bool isJpeg(std::string_view file);
std::optional<Image> decodeJpeg(std::string_view file);

// The size of a file that can be decoded. It has no checksums, so this decodes it, but keeps no pixels.
std::optional<Size> measureJpeg(std::string_view file);

}
