#pragma once

#include <cstdint>

namespace engine {

enum class BlendFactor : uint16_t {
    Zero = 0,
    One = 1,
    SourceColor = 0x0300,
    OneMinusSourceColor = 0x0301,
    SourceAlpha = 0x0302,
    OneMinusSourceAlpha = 0x0303,
    DestinationColor = 0x0306,
    OneMinusDestinationColor = 0x0307,
};

// How a picture is mixed with what lies below it.
// Whether a colour still has to be multiplied by its alpha is the program's business (see Program::Output), so One and
// SourceAlpha mean the same as source factors, and every blend fits every texture and program.
struct Blend {
    BlendFactor source = BlendFactor::One;
    BlendFactor destination = BlendFactor::OneMinusSourceAlpha;

    constexpr bool operator==(const Blend&) const = default;

    static const Blend NORMAL;
    static const Blend ADDITIVE;
    static const Blend OFF; // covers what is below, whatever the alpha: the cheapest for backdrops
    static const Blend ERASE; // cuts the picture's shape out of what is below
};

inline constexpr Blend Blend::NORMAL{ BlendFactor::One, BlendFactor::OneMinusSourceAlpha };
inline constexpr Blend Blend::ADDITIVE{ BlendFactor::SourceAlpha, BlendFactor::One };
inline constexpr Blend Blend::OFF{ BlendFactor::One, BlendFactor::Zero };
inline constexpr Blend Blend::ERASE{ BlendFactor::Zero, BlendFactor::OneMinusSourceAlpha };

}
