#pragma once

#include "engine/graphics/Blend.h"
#include "engine/graphics/Texture.h"

#include <array>

namespace engine {

// What an emitter's ".plist" file says. Times are in seconds, angles in degrees, colours from 0 to 1.
struct ParticleDefinition {
    static constexpr int MOST_PARTICLES = 10'000;

    // A value that each particle draws anew, at most `variance` away from `middle`.
    struct Spread {
        float middle = 0;
        float variance = 0;
    };

    enum class Motion { Gravity, Orbit };

    // Read once for each path. Nothing, and one line in the log, when the file or its picture is missing or damaged.
    static std::optional<ParticleDefinition> load(const std::string& path);

    // For a file that has been replaced. Emitters that fly already go on as they are.
    static void forget(const std::string& path);

    std::string texturePath;
    Ref<Texture> texture; // plain squares when the file names no picture
    Blend blend;
    int maxParticles = 0;
    float duration = -1; // for ever when negative
    Motion motion = Motion::Gravity;

    Spread life;
    Spread angle; // counter-clockwise from the right
    Point sourceVariance;
    Spread startSize;
    Spread endSize; // the start size when negative
    Spread startSpin;
    Spread endSpin;
    std::array<Spread, 4> startColor;
    std::array<Spread, 4> endColor;

    Point gravity;
    Spread speed;
    Spread radialAcceleration;
    Spread tangentialAcceleration;

    Spread startRadius;
    Spread endRadius;
    Spread degreesPerSecond;
};

}
