#pragma once

#include <span>
#include <string>

namespace content {

// The bytes of an Ogg Vorbis file of these mono samples.
std::string encodeVorbis(std::span<const float> samples, int sampleRate);

}
