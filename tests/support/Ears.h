#pragma once

#include <span>
#include <string>
#include <vector>

namespace support {

class Stage;

// Lets a test hear its stage: starts the silent audio output and has it follow the frames. A test that runs the whole
// application needs only `hear`, since the application ticks the audio itself.
class Ears {
public:
    explicit Ears(Stage& stage);

    // What the game is playing, in name order: "engine jump01 menu@0.5". A name is a bank entry or a file's stem; the
    // volume follows, to one decimal, when it isn't 1.
    static std::string hear();
};

inline constexpr float TONE_LOUDNESS = 0.25f;

// In which a sound fades that is cut off, paused or suspended.
inline constexpr float FADE_SECONDS = 0.03f;

std::vector<float> sineWave(float hertz, float seconds, int sampleRate);

// The bytes of an Ogg file that holds a pure tone.
std::string toneFile(float hertz, float seconds);

// Measures of a recording of the silent output.
namespace recording {

using Samples = std::span<const float>;

Samples between(Samples samples, float fromSecond, float toSecond);
float peakOf(Samples samples);
float hertzOf(Samples samples); // of a single tone
float audibleSecondsOf(Samples samples); // from the first sound to the last

// The most that a sample lies off the line through its neighbours: small for low tones, large at a click.
float sharpestBendOf(Samples samples);

}

}
