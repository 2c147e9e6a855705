/*
 * Holds 8-bit colours with and without opacity, and multiplies them channel by channel to tint one
 * with another. The Rgba product sends its rgb part through the Color product and joins the
 * multiplied alpha back on.
 */
#pragma once

#include <cstdint>

namespace engine {

// A tint. White leaves a picture as it is.
struct Color {
    uint8_t r = 255;
    uint8_t g = 255;
    uint8_t b = 255;

    constexpr bool operator==(const Color&) const = default;

    // Only declared here, since Color is still incomplete inside its own body; the constexpr
    // definitions follow the struct.
    static const Color WHITE;
    static const Color BLACK;
    static const Color GRAY;
    static const Color RED;
};

inline constexpr Color Color::WHITE{ 255, 255, 255 };
inline constexpr Color Color::BLACK{ 0, 0, 0 };
inline constexpr Color Color::GRAY{ 166, 166, 166 };
inline constexpr Color Color::RED{ 255, 0, 0 };

// A colour with its opacity.
struct Rgba {
    uint8_t r = 255;
    uint8_t g = 255;
    uint8_t b = 255;
    uint8_t a = 255;

    constexpr bool operator==(const Rgba&) const = default;
    constexpr Color rgb() const { return { r, g, b }; }
};

constexpr Rgba withAlpha(Color color, uint8_t alpha)
{
    return { color.r, color.g, color.b, alpha };
}

// The product of two shares of 255.
constexpr uint8_t modulate(uint8_t first, uint8_t second)
{
    // The product is an int, so it doesn't overflow, and the division drops the fraction: 128 and
    // 128 give 16384 / 255 = 64.
    return static_cast<uint8_t>(first * second / 255);
}

constexpr Color modulate(Color first, Color second)
{
    return { modulate(first.r, second.r), modulate(first.g, second.g), modulate(first.b, second.b) };
}

constexpr Rgba modulate(Rgba first, Rgba second)
{
    return withAlpha(modulate(first.rgb(), second.rgb()), modulate(first.a, second.a));
}

}
