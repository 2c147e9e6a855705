#pragma once

#include <algorithm>
#include <concepts>
#include <cstdlib>
#include <limits>
#include <string>

namespace korvan {

// The whole number that a text begins with, as in an id or a time. Blanks and a sign may stand before it, and anything
// behind it. Without a number it is 0, and one that is too large gives the nearest that fits.
template <std::signed_integral Number = int>
Number leadingNumber(const std::string& text)
{
    using Limits = std::numeric_limits<Number>;
    const long long number = std::strtoll(text.c_str(), nullptr, 10);
    return static_cast<Number>(std::clamp<long long>(number, Limits::min(), Limits::max()));
}

}
