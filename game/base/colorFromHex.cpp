/*
 * Checks the form and every digit of a colour text first, so the conversion at the end needs no
 * error path.
 */
#include "game/base/colorFromHex.h"

#include <algorithm>

namespace korvan {

namespace {

// Can't be mistaken for a digit's value, which is at most 15.
constexpr uint8_t NO_DIGIT = 255;

uint8_t numberFromHexDigit(char digit)
{
    const char lower = digit >= 'A' && digit <= 'F' ? static_cast<char>(digit - 'A' + 'a') : digit;
    const size_t value = std::string_view("0123456789abcdef").find(lower);
    return value == std::string_view::npos ? NO_DIGIT : static_cast<uint8_t>(value);
}

}

engine::Color colorFromHex(std::string_view text)
{
    if (!text.starts_with('#') || (text.size() != 4 && text.size() != 7))
        return engine::Color::BLACK;

    const std::string_view digits = text.substr(1);
    if (std::ranges::count(digits, NO_DIGIT, numberFromHexDigit) > 0)
        return engine::Color::BLACK;

    // With width 1, front and back are the same digit, which doubles it: "#f80" gives 255, 136 and
    // 0, as "#ff8800" does.
    const auto component = [digits, width = digits.size() / 3](size_t index) {
        const std::string_view own = digits.substr(index * width, width);
        return static_cast<uint8_t>(numberFromHexDigit(own.front()) * 16 + numberFromHexDigit(own.back()));
    };
    return { component(0), component(1), component(2) };
}

}
