/*
 * Reads typed values out of a JSON object, answering with nothing, or 0 for an opacity, when a
 * member is missing or isn't a number.
 */
#include "game/ui/layout/LayoutObject.h"

namespace korvan {

using namespace engine;

namespace {

constexpr double LARGEST_NUMBER = 1e9; // any larger is a damaged file, and wouldn't fit an int

// Goes through int because casting a float beyond a byte's range straight to a byte is undefined.
// So 300 gives 44 and -1 gives 255.
uint8_t lowBits(float number)
{
    return static_cast<uint8_t>(static_cast<int>(number));
}

// One missing number voids the pair, so a "size" with only a width counts as none.
template <class Pair>
std::optional<Pair> pairOf(LayoutObject group, const char* firstKey, const char* secondKey)
{
    auto first = group.number(firstKey);
    auto second = group.number(secondKey);
    return first && second ? std::optional(Pair(*first, *second)) : std::nullopt;
}

}

std::optional<float> LayoutObject::number(const char* key) const
{
    const json_t* member = json_object_get(object, key);
    if (!json_is_number(member))
        return std::nullopt;
    // Clamped rather than refused, which keeps the later cast to int in range.
    return static_cast<float>(std::clamp(json_number_value(member), -LARGEST_NUMBER, LARGEST_NUMBER));
}

uint8_t LayoutObject::opacity(const char* key) const
{
    return lowBits(number(key).value_or(0));
}

std::optional<Point> LayoutObject::point(const char* key) const
{
    return pairOf<Point>((*this)[key], "x", "y");
}

std::optional<Size> LayoutObject::size(const char* key) const
{
    return pairOf<Size>((*this)[key], "width", "height");
}

std::optional<Color> LayoutObject::color(const char* key) const
{
    LayoutObject group = (*this)[key];
    auto red = group.number("r");
    auto green = group.number("g");
    auto blue = group.number("b");
    if (!red || !green || !blue)
        return std::nullopt;
    return Color{ lowBits(*red), lowBits(*green), lowBits(*blue) };
}

std::optional<Rect> LayoutObject::asRect() const
{
    auto origin = pairOf<Point>(*this, "x", "y");
    auto extent = pairOf<Size>(*this, "width", "height");
    return origin && extent ? std::optional(Rect(*origin, *extent)) : std::nullopt;
}

}
