#pragma once

#include <string>

namespace korvan {

// The picture that the asset list names for a sheet; "" when there is none.
std::string findTextureOf(const std::string& sheet);

}
