#pragma once

#include <optional>
#include <string_view>

namespace engine::utf8 {

// Takes the first character off the text. There is one for each byte that isn't a continuation byte, so that letters
// count alike everywhere; a malformed one becomes U+FFFD.
std::optional<char32_t> takeFirst(std::string_view& text);

size_t countCharacters(std::string_view text);

// The first `count` characters.
std::string_view firstCharacters(std::string_view text, size_t count);

}
