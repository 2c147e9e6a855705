#pragma once

#include <string>
#include <string_view>

namespace korvan::base64 {

// The standard alphabet, with "=" fill and without line breaks.
std::string encode(std::string_view bytes);

// Takes text with or without its fill; "" when it isn't Base64.
std::string decode(std::string_view text);

}
