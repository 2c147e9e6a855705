#pragma once

#include <string>
#include <string_view>

namespace engine::utf8 {

// One character for each byte that isn't a continuation byte, so that letters count alike everywhere.
// A malformed one becomes U+FFFD.
std::u32string decode(std::string_view text);

size_t countCharacters(std::string_view text);

// The first `count` characters.
std::string_view firstCharacters(std::string_view text, size_t count);

}
