#pragma once

#include "engine/base/Color.h"

#include <string_view>

namespace korvan {

// The colour of "#rgb" or "#rrggbb"; anything else is black.
engine::Color colorFromHex(std::string_view text);

}
