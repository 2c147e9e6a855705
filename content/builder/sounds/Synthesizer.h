#pragma once

#include "content/builder/sounds/Score.h"

namespace content {

inline constexpr int SOUND_SAMPLE_RATE = 22050;

// The mono samples of a score, `semitones` higher than written. Throws when it is too loud to be mixed with others, or
// too faint beside the music.
std::vector<float> synthesize(const Score& score, float semitones = 0);

}
