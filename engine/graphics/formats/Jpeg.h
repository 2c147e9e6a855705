#pragma once

#include "engine/graphics/Image.h"

namespace engine {

bool isJpeg(std::string_view file);
std::optional<Image> decodeJpeg(std::string_view file);

}
