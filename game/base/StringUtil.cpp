#include "game/base/StringUtil.h"

#include <fmt/format.h>

namespace korvan {

std::vector<std::string> StringUtil::split(std::string_view text, char separator)
{
    return split(text, std::string_view(&separator, 1));
}

std::vector<std::string> StringUtil::split(std::string_view text, std::string_view separator)
{
    std::vector<std::string> pieces;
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
