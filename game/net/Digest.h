#pragma once

#include <string>
#include <string_view>

namespace korvan {

// Digests in lower-case hexadecimal.
std::string sha1Hex(std::string_view bytes);
std::string sha512Hex(std::string_view bytes);

}
