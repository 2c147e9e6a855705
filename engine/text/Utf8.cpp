/*
 * Cuts UTF-8 text at the bytes that begin a character. One test decides where that is, so
 * counting, taking and shortening agree even on malformed text.
 */
#include "engine/text/Utf8.h"

#include <bit>

namespace engine::utf8 {

namespace {

constexpr char32_t REPLACEMENT = 0xFFFD;
constexpr size_t LONGEST_SEQUENCE = 4;

bool startsCharacter(char byte)
{
    return (byte & 0xC0) != 0x80;
}

char32_t decodeOne(std::string_view bytes)
{
    auto first = static_cast<unsigned char>(bytes.front());
    size_t length = std::countl_one(first);
    if (length == 0)
        return first;
    if (length != bytes.size() || length > LONGEST_SEQUENCE)
        return REPLACEMENT;

    // For E2 82 AC the length is 3 and the mask 0x0F, so 2, 2 and 0x2C join to 0x20AC.
    char32_t character = first & (0x7F >> length);
    for (char byte : bytes.substr(1))
        character = character << 6 | (byte & 0x3F);
    return character;
}

}

std::optional<char32_t> takeFirst(std::string_view& text)
{
    const auto start = std::ranges::find_if(text, startsCharacter);
    if (start == text.end())
        return std::nullopt;
    const auto end = std::find_if(start + 1, text.end(), startsCharacter);
    text = { end, text.end() };
    return decodeOne({ start, end });
}

size_t countCharacters(std::string_view text)
{
    return std::ranges::count_if(text, startsCharacter);
}

std::string_view firstCharacters(std::string_view text, size_t count)
{
    // `count` is captured by reference because find_if may copy the predicate. With 2, the third
    // beginning ends the view.
    auto isOneTooMany = [&count](char byte) { return startsCharacter(byte) && count-- == 0; };
    return { text.begin(), std::ranges::find_if(text, isOneTooMany) };
}

}
