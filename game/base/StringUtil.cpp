/*
 * Cuts, measures and encodes UTF-8 texts. The two methods that count in UTF-16 units share
 * toUtf16, and cutUtf16 converts its part back; the others work on the bytes directly.
 */
#include "game/base/StringUtil.h"

#include <fmt/format.h>
#include <utf8.h>

#include <iterator>

namespace korvan {

namespace {

std::u16string toUtf16(std::string_view text)
{
    std::u16string units;
    // utf8to16 throws on invalid bytes, so only the part before the first of them is converted.
    utf8::utf8to16(text.begin(), utf8::find_invalid(text.begin(), text.end()), std::back_inserter(units));
    return units;
}

}

std::vector<std::string> StringUtil::split(std::string_view text, char separator)
{
    return split(text, std::string_view(&separator, 1));
}

std::vector<std::string> StringUtil::split(std::string_view text, std::string_view separator)
{
    std::vector<std::string> pieces;
    // An empty separator would be found at 0 forever, so it gives the whole text as one piece.
    for (size_t end = text.find(separator); end != text.npos && !separator.empty(); end = text.find(separator)) {
        pieces.emplace_back(text.substr(0, end));
        text.remove_prefix(end + separator.size());
    }
    pieces.emplace_back(text);
    return pieces;
}

std::string StringUtil::trim(std::string_view text)
{
    constexpr std::string_view BLANKS = " \t\v\r\n";
    const size_t first = text.find_first_not_of(BLANKS);
    if (first == text.npos)
        return "";
    return std::string(text.substr(first, text.find_last_not_of(BLANKS) + 1 - first));
}

int StringUtil::countWidth(std::string_view text)
{
    // Only the first byte of a character counts. Bytes that continue one, and those that start one
    // of four bytes, add nothing: "aあ" is 1 + 2 = 3. A zero byte ends the text.
    int width = 0;
    for (const unsigned char byte : text.substr(0, text.find('\0'))) {
        const bool startsShortCharacter = byte < 0x80 || (byte >= 0xC2 && byte <= 0xDF);
        const bool startsThreeByteCharacter = byte >= 0xE0 && byte <= 0xEF;
        if (startsShortCharacter)
            width += 1;
        else if (startsThreeByteCharacter)
            width += 2;
    }
    return width;
}

int StringUtil::countUtf16(std::string_view text)
{
    return static_cast<int>(toUtf16(text).size());
}

std::string StringUtil::cutUtf16(std::string_view text, int start, int count)
{
    const std::u16string units = toUtf16(text);
    // Checked before substr, which throws for a start beyond the end. A count that is too large is
    // shortened by substr itself.
    if (start < 0 || count <= 0 || start >= std::ssize(units))
        return "";

    std::u16string_view part = std::u16string_view(units).substr(start, count);
    // An emoji takes two units. A part that starts at its second begins with a trail surrogate,
    // which utf16to8 would reject.
    if (utf8::internal::is_trail_surrogate(part.front()))
        part.remove_prefix(1);
    if (!part.empty() && utf8::internal::is_lead_surrogate(part.back()))
        part.remove_suffix(1);

    std::string bytes;
    utf8::utf16to8(part.begin(), part.end(), std::back_inserter(bytes));
    return bytes;
}

// Works byte by byte, so "é" becomes "%C3%A9" and a space "%20".
std::string StringUtil::percentEncode(std::string_view text)
{
    constexpr std::string_view UNRESERVED = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789-._~";
    std::string encoded;
    for (char byte : text) {
        if (UNRESERVED.find(byte) != UNRESERVED.npos)
            encoded += byte;
        else
            encoded += fmt::format("%{:02X}", static_cast<uint8_t>(byte));
    }
    return encoded;
}

}
